#include "preferences/optionsdialog.h"
#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui_optionsdialog.h"
#include "utils/images/appicon.h"
#include "utils/text/webtext.h"

#include <QDate>
#include <QScreen>
#include <QTextDocument>

namespace {

const QString credit = QStringLiteral("Corvella contributors");

QString link(const QString &address, const QString &text)
{
    return QStringLiteral("<a href=\"%1\">%2</a>").arg(address, text);
}

QString row(const QString &label, const QString &content)
{
    return QStringLiteral("<tr><td>%1</td><td>&nbsp;-&nbsp;</td><td>%2</td></tr>").arg(label, content);
}

QString section(const QString &title, const QString &content, const QString &besideTitle = {})
{
    return QStringLiteral("<p><b>%1</b> %2</p><hr />%3").arg(title, besideTitle, content);
}

} // namespace

void OptionsDialog::retranslateAbout()
{
    constexpr int firstYear = 2018;
    ui->lb_logo->setPixmap(appIconPixmap(scaled(25)));
    ui->lb_version->setText(QStringLiteral("%1 (2026.01.18)").arg(QCoreApplication::applicationVersion()));
    ui->lb_copyright->setText(tr("Copyright © %1 %2").arg(qMax(firstYear, QDate::currentDate().year())).arg(credit));
    ui->lb_qt->setText(QStringLiteral("Qt %1").arg(qVersion()));
    setLabelIcon(ui->lb_heart, icons::heart(0, QColor(0xe5, 0x39, 0x35)), scaled(12));
    ui->noticeBoard->setMinimumHeight(qMin(scaled(230), screen()->availableSize().height() / 3));
    updateHtmlStyle();
}

void OptionsDialog::buildAboutHtml()
{
    const QString site = websiteUrl();
    const QString help = localizedLinkText();
    const QString issues = site + QStringLiteral("/issues");
    const QString contact = row(tr("Help"), link(help, help)) + row(tr("Website"), link(site, site)) +
                            row(tr("Problems and ideas"), link(issues, issues)) +
                            row(tr("More"), link(help + QStringLiteral("/changelog"), tr("Changelog")) + " | " +
                                                link(help + QStringLiteral("/faq"), tr("FAQ")));
    QString translators;
    for (int i = 1; i < ui->cbb_language->count(); ++i) // all but the built-in one
        translators += row(ui->cbb_language->itemText(i), credit);

    const QString table = QStringLiteral("<table>%1</table>");
    const QString gap = QStringLiteral("<p style=\"-qt-paragraph-type:empty;\"><br /></p>");
    QStringList sections{section(tr("Contact"), table.arg(contact))};
    const QString join = QStringLiteral("<a style=\"text-decoration:none;\" href=\"%1/translations\">+</a>").arg(site);
    if (!translators.isEmpty())
        sections << section(tr("Translators"), table.arg(translators), join);
    sections << section(tr("Made with"),
                        QStringLiteral("<p>Qt, spdlog, fmt, QuaZip, zlib, libjpeg-turbo, MD4C, ZXing-C++</p>"));
    ui->noticeBoard->setHtml("<head><style>p{margin:0px; -qt-block-indent:0; text-indent:0px;}</head>" +
                             sections.join(gap));
}

void OptionsDialog::updateHtmlStyle()
{
    const QString style = QStringLiteral("a {color: %1;}").arg(Themer::linkColor().name());
    ui->noticeBoard->document()->setDefaultStyleSheet(style);
    buildAboutHtml();
    for (QLabel *label : {ui->lb_contact, ui->lb_tesseractHint}) {
        if (auto *document = label->findChild<QTextDocument *>()) {
            const QString text = label->text();
            document->setDefaultStyleSheet(style);
            label->setText(QStringLiteral("<br/>")); // the same text wouldn't be laid out again
            label->setText(text);
        }
    }
}
