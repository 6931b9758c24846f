/*
 * Checks the switch between languages, their names and the website's address with a small German
 * catalogue in a temporary folder. initTestCase() puts it there beside Qt's own German one and
 * points the settings to the folder; loadTranslations() then has to keep the translated texts and
 * the stored language in step. The switching test depends on its order, as each step starts from
 * the language that the one before left.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "utils/text/translations.h"
#include "utils/text/webtext.h"

#include <QFile>
#include <QLibraryInfo>
#include <QLocale>
#include <QTemporaryDir>
#include <QTest>

// Makes "Sichern" of the text "Save" in the context "Test".
static const char germanCatalogue[] =
    "PLhkGMrvnJXNIRy/YKG93acAAAAFZGVfREVCAAAACAAFmMUAAAAAaQAAACsDAAAADgBTAGkAYwBoAGUAcgBuCAAAAAAGAAAABFNhdmUHAAAABFRl"
    "c3QBiAAAAAIBAQ==";

class TestTranslations : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        m_settings->setValue(keys::internalLangDir, m_folder.path());
        QFile file(m_folder.filePath("de_de.qm"));
        QVERIFY(file.open(QFile::WriteOnly));
        file.write(QByteArray::fromBase64(germanCatalogue));
        // Texts of Qt itself, such as "Cancel", come from this second catalogue.
        QFile::copy(QLibraryInfo::path(QLibraryInfo::TranslationsPath) + "/qtbase_de.qm",
                    m_folder.filePath("qtbase_de.qm"));
    }

    void switchesBetweenLanguages()
    {
        // Nothing was chosen before: an unknown language gives way to the built-in one.
        m_settings->setValue(keys::language, "xx_yy");
        // An empty name stands for the stored language.
        QVERIFY(!loadTranslations({}));
        QCOMPARE(m_settings->value(keys::language).toString(), "en");

        QVERIFY(loadTranslations("de_DE"));
        QCOMPARE(QCoreApplication::translate("Test", "Save"), "Sichern");
        QCOMPARE(QCoreApplication::translate("QPlatformTheme", "Cancel"), "Abbrechen");
        QCOMPARE(m_settings->value(keys::language).toString(), "de_de");
        QCOMPARE(QLocale().language(), QLocale::German);

        // A failed request by name leaves texts and setting as they were, unlike the unknown
        // stored language above.
        QVERIFY(!loadTranslations("xx"));
        QCOMPARE(QCoreApplication::translate("Test", "Save"), "Sichern");
        QCOMPARE(m_settings->value(keys::language).toString(), "de_de");

        QVERIFY(loadTranslations("en"));
        QCOMPARE(QCoreApplication::translate("Test", "Save"), "Save");
        QCOMPARE(QCoreApplication::translate("QPlatformTheme", "Cancel"), "Cancel");
        QCOMPARE(m_settings->value(keys::language).toString(), "en");
    }

    void namesLanguagesInThemselves()
    {
        QCOMPARE(languageDisplayName("de"), "Deutsch");
        QCOMPARE(languageDisplayName("zh_cn"), "简体中文");
        QCOMPARE(languageDisplayName("en"), "English");
        QCOMPARE(languageDisplayName("es"), "español");
        // An unknown code comes back as it is.
        QCOMPARE(languageDisplayName("xx"), "xx");
    }

    void leadsToTheWebsiteInTheLanguage()
    {
        // zh_TW leads to the zh-cn pages too; English adds nothing to the address.
        QLocale::setDefault(QLocale("zh_TW"));
        QCOMPARE(websiteUrl(), "https://corvella.invalid/zh-cn");
        QLocale::setDefault(QLocale("en"));
        QCOMPARE(websiteUrl(), "https://corvella.invalid");
    }

private:
    QTemporaryDir m_folder;
    Settings *m_settings = Settings::instance();
};

QTEST_MAIN(TestTranslations)
#include "tst_translations.moc"
