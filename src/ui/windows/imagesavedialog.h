#pragma once

#include <QString>

class QWidget;

QString getImageSavePath(QWidget *parent); // empty when cancelled
QString lastSaveFolder();
