/*
 * Prints an image to the printer or into a PDF file, depending on whether the dialog left an
 * output file name. Both ways draw with printOnOnePage on the calling thread; only replacing the
 * target file runs in the background. Both results go through the same report step, which keeps a
 * failure apart from a dialog that wasn't accepted.
 */
#include "ui/windows/printing.h"

#include "app/applog.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"

#include <QCoreApplication>
#include <QFile>
#include <QPainter>
#include <QPointer>
#include <QPrintDialog>
#include <QPrinter>
#include <QTemporaryDir>

// An image of 3000 x 1500 on a page of 1000 x 1400 becomes 1000 x 500; one of 200 x 100 stays as
// it is.
QSize printedSize(const QSize &image, const QSize &page)
{
    const bool fits = image.width() <= page.width() && image.height() <= page.height();
    return fits ? image : image.scaled(page, Qt::KeepAspectRatio);
}

static bool printOnOnePage(const QImage &image, QPrinter &printer)
{
    const bool isWide = image.width() > image.height();
    // Has to be set before the painter begins and before width() and height() are read below, as
    // they follow the orientation.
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
static QFuture<bool> printToFile(const QImage &image, QPrinter &printer)
{
    const QString path = printer.outputFileName();
    const QTemporaryDir folder;
    if (!folder.isValid())
        return makeFinishedFuture(false); // without a file name it would go to paper
    QFile page(folder.filePath(QStringLiteral("page.pdf")));
    printer.setOutputFileName(page.fileName());
    const bool isPrinted = printOnOnePage(image, printer) && page.open(QIODevice::ReadOnly);
    const QByteArray pdf = isPrinted ? page.readAll() : QByteArray();
    // A complete PDF ends with this marker, possibly followed by a line break, so a page cut short
    // doesn't replace the earlier file. The empty result of a failed print or read is caught here
    // too.
    if (!pdf.trimmed().endsWith("%%EOF"))
        return makeFinishedFuture(false);
    // The bytes are in memory by now, as the temporary folder goes when this function returns.
    return runInBackground(WaitsFor::Others, replaceFile, path, pdf);
}

static void showPrintFailure(const ShowBubble &show)
{
    constexpr int msecs = 4000;
    logging::warn("Failed to print the image");
    show({QCoreApplication::translate("Corvella", "Image not printed"),
          QCoreApplication::translate("Corvella", "The printer didn't take the image."),
          QSystemTrayIcon::Warning,
          msecs,
          {}});
}

QFuture<bool> printImage(const QImage &image, QWidget *parent, const ShowBubble &showFailure)
{
    QPrinter printer(QPrinter::ScreenResolution);
    // A parent that is closed while the dialog is open takes it along: that counts as cancelled.
    const QPointer<QPrintDialog> dialog = new QPrintDialog(&printer, parent);
    const bool accepted = dialog->exec() == QDialog::Accepted && dialog;
    delete dialog;
    if (!accepted)
        return makeFinishedFuture(false);
    // Copies showFailure, because in the file case it may be called after printImage has returned.
    const auto report = [showFailure](bool isPrinted) {
        if (isPrinted)
            return makeFinishedFuture(true);
        showPrintFailure(showFailure);
        return FutureChain::deferred<bool>().future(); // cancelled
    };
    if (printer.outputFileName().isEmpty())
        return report(printOnOnePage(image, printer));
    return FutureChain::observe(printToFile(image, printer)).subscribe(report).future();
}
