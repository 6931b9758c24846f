#pragma once

#include "recognition/ocrproviderbase.h"

#include <QObject>

class QLocale;

// Runs the tesseract program of this machine. Each call has a process of its own.
class TesseractOcr : public QObject, public OcrProviderBase
{
    Q_OBJECT

public:
    static QString executable(); // of the settings, else on the search path
    // What is run to read a picture: the program and its arguments
    static QFuture<QStringList> command(const QString &program, QObject *context);

    QStringList languages() const override { return {}; } // all that are installed
    size_t configurationHash() const override;
    QFuture<OcrResult> ocr(const QImage &image, const QString &language) override;

    // Those to read with, the most likely first. Each costs time, so of many only the user's own remain.
    static QStringList languagesToRead(const QStringList &installed, const QStringList &userLanguages);
};
