/*
 * Fills a list of pages beside a text browser and a table of keys, of which one is visible at a
 * time. A change of the row stores where the old page was scrolled to, records the new row and
 * shows its page. The texts are turned into HTML when the list is filled, again on each change of
 * language, and stay in m_pages. A row of the list is also the index into m_pages, so both have to
 * be filled in the same order.
 */
#include "dialogs/helpdialog.h"

#include "dialogs/infowindow.h"
#include "hotkey/keybindingview.h"
#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "utils/images/appicon.h"
#include "utils/system/desktoplayout.h"
#include "utils/text/markdown.h"
#include "utils/text/webtext.h"

#include <QBoxLayout>
#include <QDesktopServices>
#include <QFile>
#include <QLabel>
#include <QListWidget>
#include <QLocale>
#include <QScrollBar>
#include <QShortcut>
#include <QSplitter>
#include <QTextBrowser>

#include <utility>

namespace {

QString htmlOfFile(const QString &name)
{
    // An empty result makes showPage show the table of keys in place of a text.
    QFile file(QStringLiteral(":/Corvella/wiki/") + name);
    if (!file.open(QFile::ReadOnly))
        return {};
    return markdownToHtml(QString::fromUtf8(file.readAll()));
}

} // namespace

HelpDialog::HelpDialog(QWidget *parent)
    : QDialog(parent, Qt::Window | Qt::WindowTitleHint | Qt::WindowMinMaxButtonsHint | Qt::WindowStaysOnTopHint |
                          Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint)
{
    setWindowIcon(appIconEx());
    // The widgets must exist before the other calls use them. No page is shown yet (m_shownPage is
    // -1), so showPage returns early in both.
    buildForm();
    retranslateUi();
    updateHtmlStyle();

    connect(Themer::instance(), &Themer::updateLanguage, this, &HelpDialog::retranslateUi);
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, &HelpDialog::updateHtmlStyle);
    connect(DesktopLayout::instance(), &DesktopLayout::scaleChanged, this, &HelpDialog::fitSize);
    connect(m_browser, &QTextBrowser::anchorClicked, this, &HelpDialog::followLink);
    connect(m_list, &QListWidget::currentRowChanged, this, [this](int row) {
        leavePage();
        m_shownPage = row;
        showPage();
    });
    // The list keeps the keyboard focus, so while it has it these keys scroll the page beside it.
    // The init capture is needed because C++17 lambdas can't capture a structured binding by name.
    for (const auto &[key, action] : {std::pair(Qt::Key_PageDown, QScrollBar::SliderPageStepAdd),
                                      std::pair(Qt::Key_PageUp, QScrollBar::SliderPageStepSub)}) {
        connect(new QShortcut(key, m_list, nullptr, nullptr, Qt::WidgetShortcut), &QShortcut::activated, this,
                [this, action = action] { shownText()->verticalScrollBar()->triggerAction(action); });
    }
    // Comes after the connections: the change from no row to row 0 is what shows the first page.
    m_list->setCurrentRow(0);
}

void HelpDialog::buildForm()
{
    m_listTitle = new QLabel;
    m_list = new QListWidget;
    m_list->setObjectName(QStringLiteral("listWidget"));
    m_list->setSpacing(scaled(2));
    m_browser = new QTextBrowser;
    m_browser->setObjectName(QStringLiteral("textBrowser"));
    // The browser must not load a clicked link itself; followLink decides where it leads.
    m_browser->setOpenLinks(false);
    m_browser->document()->setDocumentMargin(scaled(10));
    m_keys = new KeyBindingView;
    m_keys->setObjectName(QStringLiteral("tableView"));
    m_onlineLink = new QLabel;
    m_onlineLink->setObjectName(QStringLiteral("lb_visit"));
    m_onlineLink->setOpenExternalLinks(true);

    auto *header = new QHBoxLayout;
    header->addWidget(m_listTitle);
    header->addStretch();
    header->addWidget(m_onlineLink);
    auto *splitter = new QSplitter;
    splitter->setChildrenCollapsible(false);
    for (QWidget *part : {static_cast<QWidget *>(m_list), static_cast<QWidget *>(m_browser),
                          static_cast<QWidget *>(m_keys)}) {
        splitter->addWidget(part);
        // With a stretch of 0 the list keeps its width, and a wider window gives the space to the
        // page.
        splitter->setStretchFactor(splitter->indexOf(part), part == m_list ? 0 : 1);
    }
    auto *layout = new QVBoxLayout(this);
    layout->addLayout(header);
    layout->addWidget(splitter, 1);
}

void HelpDialog::retranslateUi()
{
    setWindowTitle(QStringLiteral("%1 - Corvella").arg(tr("Help")));
    m_listTitle->setText(tr("Pages:"));
    m_keys->retranslateUi();
    {
        // Without the blocker, clearing the list would call leavePage with an old index into the
        // emptied m_pages and then lose m_shownPage. The new pages start at their top, as the
        // stored positions go with the old ones.
        const QSignalBlocker blocker(m_list); // the same page stays open
        m_pages.clear();
        m_list->clear();
        addPages();
        m_list->setCurrentRow(m_shownPage);
    }
    fitSize();
    showPage();
}

void HelpDialog::addPages()
{
    const bool isChinese = QLocale().language() == QLocale::Chinese;
    const auto file = [isChinese](const char *english, const char *chinese) {
        return QString::fromUtf8(isChinese ? chinese : english) + QStringLiteral(".md");
    };
    addPage(tr("Getting Started"), "getting-started", file("Getting-Started", "基础操作"));
    // Without a file, this page is the table of keys.
    addPage(tr("Key Bindings"), "key-bindings");
    addPage(tr("Command Line Options"), "command-line-options", file("Command-Line-Options", "命令行选项"));
    addPage(tr("Advanced Configs"), "advanced-configs", file("Advanced-Configs", "高级设置"));
    addPage(tr("FAQ"), "faq", file("FAQ", "常见问题"));
    addPage(tr("Troubleshooting"), "troubleshooting", file("Troubleshooting", "故障排除"));
    addPage(tr("Changelog"), "changelog", file("Changelog", "更新日志"));
}

void HelpDialog::fitSize()
{
    constexpr double textWidth = 720;
    constexpr double height = 680;
    // Measures the titles, so the list must have been filled before.
    const int listWidth = m_list->sizeHintForColumn(0) + 2 * m_list->frameWidth() + scaled(4);
    const int pageWidth = qMax(m_keys->preferredWidth(), scaled(textWidth));
    auto *splitter = static_cast<QSplitter *>(m_list->parentWidget());
    // Browser and table get the same width because only one of them is visible. For the same
    // reason the window counts one page and one handle: a list of 160, margins of 9, a handle of 5
    // and a page of 720 make 160 + 18 + 5 + 720 = 903.
    splitter->setSizes({listWidth, pageWidth, pageWidth});
    resize(listWidth + 2 * layout()->contentsMargins().left() + splitter->handleWidth() + pageWidth, scaled(height));
}

void HelpDialog::addPage(const QString &title, const QString &id, const QString &file)
{
    m_pages.append({id, file, file.isEmpty() ? QString() : htmlOfFile(file), {}});
    m_list->addItem(title);
}

void HelpDialog::showHelp(const QString &pageId) { showInfoWindow<HelpDialog>()->selectPage(pageId); }

void HelpDialog::selectPage(const QString &id)
{
    // An empty or unknown id matches no page, and the current row stays.
    for (int row = 0; row < m_pages.size(); ++row) {
        if (m_pages.at(row).id == id)
            m_list->setCurrentRow(row);
    }
}

QAbstractScrollArea *HelpDialog::shownText() const
{
    // isHidden tells what showPage has set even while the window itself isn't on the screen;
    // isVisible would be false then.
    return m_browser->isHidden() ? static_cast<QAbstractScrollArea *>(m_keys) : m_browser;
}

// Must run before the browser gets other HTML, which would reset its scroll bars. For the table of
// keys the stored values have no effect, since showPage reads them only for texts.
void HelpDialog::leavePage()
{
    if (m_shownPage >= 0)
        m_pages[m_shownPage].scrollPosition = {m_browser->horizontalScrollBar()->value(),
                                               m_browser->verticalScrollBar()->value()};
}

void HelpDialog::showPage()
{
    if (m_shownPage < 0)
        return;
    const Page &page = m_pages.at(m_shownPage);
    const bool isText = !page.html.isEmpty();
    m_keys->setVisible(!isText);
    m_browser->setVisible(isText);
    if (isText) {
        m_browser->setHtml(page.html);
        // The position can be restored only once the text is set, because setHtml goes back to the
        // top.
        m_browser->horizontalScrollBar()->setValue(page.scrollPosition.x());
        m_browser->verticalScrollBar()->setValue(page.scrollPosition.y());
    }
    // Written anew for each page, since the address ends in its id, such as "faq". The colour is
    // part of the link, so a change of the theme has to come through here, too.
    m_onlineLink->setText(QStringLiteral("<a style=\"color: %1;\" href=\"%2/%3\">%4</a>")
                              .arg(Themer::linkColor().name(), localizedLinkText(), page.id, tr("Visit online")));
}

void HelpDialog::updateHtmlStyle()
{
    // A default style sheet only affects HTML that is set afterwards, so the page is loaded again.
    // Its position is stored first so that the reader stays at the same place.
    leavePage();
    m_browser->document()->setDefaultStyleSheet(textStyle());
    showPage();
}

// The pages name each other by their files, so that the links work in the source, too.
void HelpDialog::followLink(const QUrl &link)
{
    if (!link.isRelative()) {
        QDesktopServices::openUrl(link);
        return;
    }
    // A relative link such as "FAQ.md" is compared with the file names of the language in use.
    // Selecting the row then shows the page; a link to an unknown file does nothing.
    for (const Page &page : std::as_const(m_pages)) {
        if (page.file == link.path())
            selectPage(page.id);
    }
}
