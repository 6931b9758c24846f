/*
 * Shows the licence notices in a single browser: the one for Qt, written here, then one for each
 * file in a resource folder, sorted by name. The HTML is put together once, as the dialog is
 * constructed. A change of language only touches the labels and buttons, while a change of the
 * theme loads the same HTML with new colours. The width follows the longest line, so the text must
 * be in the browser before it is measured.
 */
#include "dialogs/licensedialog.h"

#include "dialogs/infowindow.h"
#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "utils/system/desktoplayout.h"
#include "utils/system/screens.h"

#include <QBoxLayout>
#include <QDir>
#include <QLabel>
#include <QPushButton>
#include <QScreen>
#include <QScrollBar>
#include <QTextBrowser>
#include <QWindow>
#include <QtMath>

namespace {

QString link(const QString &address, const QString &text = {})
{
    return QStringLiteral("<a href=\"%1\">%2</a>").arg(address, text.isEmpty() ? address : text);
}

// The html goes into the page as it is: plain text must be escaped before, while frameworkNotice
// passes links on purpose. One arg call with all values keeps a "%1" inside a licence from being
// replaced.
QString notice(const QString &name, const QString &address, const QString &html)
{
    return QStringLiteral("<p><b>%1</b> (%2)</p><pre>%3</pre>").arg(name, link(address), html);
}

QString frameworkNotice()
{
    const QString version = QString::fromLatin1(qVersion());
    // The folder is named by the first two parts of the version: 1.2.3 gives "1.2/1.2.3". qVersion
    // tells the version that is running.
    const QString source = QStringLiteral("https://download.qt.io/archive/qt/%1/%2/single/")
                               .arg(version.section(QLatin1Char('.'), 0, 1), version);
    return notice(QStringLiteral("Qt"), QStringLiteral("https://www.qt.io"),
                  QStringLiteral("Licensed under %1 version 3.\n\nSource copy: %2\n")
                      .arg(link(QStringLiteral("https://doc.qt.io/qt-6/lgpl.html"),
                                QStringLiteral("GNU Lesser General Public License (LGPL)")),
                           link(source)));
}

// A file holds the name, the address, an empty line and the text of the licence.
QString noticeFromFile(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return {};
    const QString text = QString::fromUtf8(file.readAll());
    const auto line = [&text](int index) { return text.section(QLatin1Char('\n'), index, index); };
    // Section 2 is the empty line; from 3 on, everything belongs to the licence with its line
    // breaks. Signs such as < would be read as tags if they weren't escaped.
    return notice(line(0), line(1), text.section(QLatin1Char('\n'), 3).toHtmlEscaped());
}

QString allNotices()
{
    QStringList notices{frameworkNotice()};
    const QDir folder(QStringLiteral(":/Corvella/notices"));
    for (const QString &name : folder.entryList(QDir::Files, QDir::Name | QDir::IgnoreCase))
        notices << noticeFromFile(folder.filePath(name));
    return notices.join(QStringLiteral("<hr/>"));
}

} // namespace

LicenseDialog::LicenseDialog(QWidget *parent)
    : QDialog(parent, Qt::Window | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint | Qt::CustomizeWindowHint |
                          Qt::WindowCloseButtonHint),
      m_notices(allNotices())
{
    // The order matters: the widgets are created, labelled and filled, and only then can fitSize
    // measure the text.
    buildForm();
    retranslateUi();
    updateHtmlStyle();
    fitSize();
    connect(Themer::instance(), &Themer::updateLanguage, this, &LicenseDialog::retranslateUi);
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, &LicenseDialog::updateHtmlStyle);
    // The lambda passes no screen, so the scale of the interface counts. The connection to
    // screenChanged below hands over the new screen instead.
    connect(DesktopLayout::instance(), &DesktopLayout::scaleChanged, this, [this] { fitSize(); });
    connect(m_aboutQt, &QPushButton::clicked, qApp, &QApplication::aboutQt);
    connect(m_ok, &QPushButton::clicked, this, &QDialog::accept);
    // Asking for winId creates the native window; before that, windowHandle would be null.
    if (winId())
        connect(windowHandle(), &QWindow::screenChanged, this, &LicenseDialog::fitSize);
}

void LicenseDialog::buildForm()
{
    m_caption = new QLabel;
    m_aboutQt = new QPushButton;
    // Push buttons in a dialog are auto-default otherwise, and Enter could press one.
    m_aboutQt->setAutoDefault(false);
    m_browser = new QTextBrowser;
    m_browser->setOpenExternalLinks(true);
    m_browser->document()->setDocumentMargin(scaled(5));
    m_ok = new QPushButton;
    m_ok->setAutoDefault(false);

    auto *header = new QHBoxLayout;
    header->addWidget(m_caption);
    header->addStretch();
    header->addWidget(m_aboutQt);
    auto *footer = new QHBoxLayout;
    footer->addStretch();
    footer->addWidget(m_ok);
    auto *layout = new QVBoxLayout(this);
    layout->addLayout(header);
    layout->addWidget(m_browser);
    layout->addLayout(footer);
}

void LicenseDialog::showDialog() { showInfoWindow<LicenseDialog>(); }

void LicenseDialog::retranslateUi()
{
    setWindowTitle(tr("Open source licenses"));
    m_caption->setText(tr("Open source software used in Corvella:"));
    m_aboutQt->setText(tr("About Qt"));
    m_ok->setText(tr("OK"));
}

// As wide as the longest line of the licences
void LicenseDialog::fitSize(QScreen *screen)
{
    // Without wrapping, the document is as wide as its longest line. Wrapping is switched on again
    // once that is measured. A text of 500, a scroll bar of 15, a frame of 1 and margins of 9 give
    // 500 + 15 + 2 + 18 = 535.
    m_browser->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_browser->setLineWrapMode(QTextEdit::NoWrap);
    const int textWidth = qCeil(m_browser->document()->size().width());
    m_browser->setLineWrapMode(QTextEdit::WidgetWidth);
    setFixedWidth(textWidth + m_browser->verticalScrollBar()->sizeHint().width() + 2 * m_browser->frameWidth() +
                  2 * layout()->contentsMargins().left());

    constexpr double height = 400;
    // The width is fixed by now, so only the height changes. Subtracting 0.01 makes an exact half
    // round down: 500.5 becomes 500, not 501.
    resize(width(), qRound(height * (screen ? uiScaleOf(screen) : uiScale) - 0.01));
}

void LicenseDialog::updateHtmlStyle()
{
    // The style has to be set first, as it only applies to HTML that is loaded later. This call
    // also fills the browser for the first time.
    m_browser->document()->setDefaultStyleSheet(textStyle());
    m_browser->setHtml(m_notices);
}
