#pragma once

#include "app/commandline.h"

#include <QFuture>
#include <QWidget>

// The application controller: carries out every command, wherever it comes from. Owned by main, never shown.
class Corvella : public QWidget
{
    Q_OBJECT

public:
    explicit Corvella(QWidget *parent = nullptr);

    void updateTrayIconVisibility();

    // The future ends when the command is done.
    QFuture<void> execCmd(const QString &cmd, CMD_TRIGGER_SOURCE source);
    QFuture<void> execCmd(const CommandLine &cli, CMD_TRIGGER_SOURCE source);
    QFuture<void> parseArgs(const QStringList &argv, CMD_TRIGGER_SOURCE source);

public slots:
    void parseArgsFromSecondInstance(uint instanceId, const QByteArray &message);
    void showSingleInstanceBubble();
    void restartApp();
    void saveData();
};
