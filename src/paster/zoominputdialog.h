#pragma once

#include <QDialog>
#include <memory>

namespace Ui {
class zoominputdialog;
}

// Asks for the zoom of a pinned window, in percent or as a width or height in pixels.
class ZoomInputDialog : public QDialog
{
    Q_OBJECT

public:
    // The image's size is that at 100 %.
    ZoomInputDialog(QWidget *parent, const QSize &imageSize, const QSize &minimumSize, double zoom, double maximumZoom);
    ~ZoomInputDialog() override;

    double zoom() const { return m_zoomFactor; }

public slots:
    void setZoom(double zoom); // in percent, from the field that has the focus; the others follow

private:
    std::unique_ptr<Ui::zoominputdialog> ui;
    QSize m_imageSize;
    double m_zoomFactor;
};
