#include "ui/windows/printing.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"
#include "utils/images/imageencoding.h"

#include <QCoreApplication>
#include <QPainter>
#include <QPointer>
#include <QPrintDialog>
#include <QPrinter>
#include <QTemporaryDir>

QSize printedSize(const QSize &image, const QSize &page)
{
    const bool fits = image.width() <= page.width() && image.height() <= page.height();
    return fits ? image : image.scaled(page, Qt::KeepAspectRatio);
}

static bool printOnOnePage(const QImage &image, QPrinter &printer)
{
    const bool isWide = image.width() > image.height();
    printer.setPageOrientation(isWide ? QPageLayout::Landscape : QPageLayout::Portrait);
    QPainter painter;
    if (!painter.begin(&printer))
        return false;
    painter.setRenderHint(QPainter::LosslessImageRendering); // small text suffers from the usual compression
    const QSize size = printedSize(image.size(), QSize(printer.width(), printer.height()));
    painter.drawImage(QRect(QPoint(0, 0), size), image, image.rect());
    return painter.end();
}

// The printer empties an earlier file and reports no full disk, so it doesn't get to see the file.
static bool printToFile(const QImage &image, QPrinter &printer)
{
    const QString path = printer.outputFileName();
    const QTemporaryDir folder;
    if (!folder.isValid())
        return false; // without a file name it would go to paper
    printer.setOutputFileName(folder.filePath(QStringLiteral("page.pdf")));
    if (!printOnOnePage(image, printer))
        return false;
    const QByteArray pdf = readFileContents(printer.outputFileName());
    return pdf.trimmed().endsWith("%%EOF") && replaceFile(path, pdf);
}

static void showPrintFailure()
{
    constexpr int msecs = 4000;
    logging::warn("Failed to print the image");
    showBubble({QCoreApplication::translate("Corvella", "Image not printed"),
                QCoreApplication::translate("Corvella", "The printer didn't take the image."),
                QSystemTrayIcon::Warning,
                msecs,
                {}});
}

QFuture<bool> printImage(const QImage &image, QWidget *parent)
{
    QPrinter printer(QPrinter::ScreenResolution);
    // A parent that is closed while the dialog is open takes it along: that counts as cancelled.
    const QPointer<QPrintDialog> dialog = new QPrintDialog(&printer, parent);
    const bool accepted = dialog->exec() == QDialog::Accepted && dialog;
    delete dialog;
    if (!accepted)
        return makeFinishedFuture(false);
    if (printer.outputFileName().isEmpty() ? printOnOnePage(image, printer) : printToFile(image, printer))
        return makeFinishedFuture(true);
    showPrintFailure();
    return FutureChain::deferred<bool>().future(); // cancelled
}
