#pragma once

#include <QString>

class QWidget;

QString getImageSavePath(QWidget *parent);  // empty when cancelled
void rememberSavePath(const QString &path); // where the next dialog begins; once an image was saved there
QString lastSaveFolder();
