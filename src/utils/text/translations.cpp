#include "utils/text/translations.h"

#include "settings/keys.h"
#include "settings/settings.h"

#include <QCoreApplication>
#include <QLocale>
#include <QTranslator>

namespace {

const QString builtInLanguage = QStringLiteral("en"); // that of the texts in the program itself

QTranslator *applicationTranslator = nullptr;
QTranslator *frameworkTranslator = nullptr;
QString loadedLanguage = builtInLanguage;

void discard(QTranslator *&translator)
{
    delete translator; // which removes it from the application
    translator = nullptr;
}

} // namespace

bool loadTranslations(const QString &requested)
{
    Settings *settings = Settings::instance();
    const QString language = (requested.isEmpty() ? settings->value(keys::language).toString() : requested).toLower();
    const QString folder = settings->value(keys::internalLangDir).toString();

    auto *translator = new QTranslator(QCoreApplication::instance());
    if (!translator->load(language, folder) || translator->isEmpty()) {
        discard(translator);
        if (language != builtInLanguage) {
            // What nobody chose follows the system, also to a catalogue that comes later.
            if (!applicationTranslator && language != settings->defaultValue(keys::language))
                settings->setValue(keys::language, builtInLanguage);
            return false;
        }
    }
    discard(applicationTranslator);
    discard(frameworkTranslator);
    applicationTranslator = translator;

    if (translator) {
        frameworkTranslator = new QTranslator(QCoreApplication::instance());
        if (!frameworkTranslator->load(QLocale(language), QStringLiteral("qtbase"), QStringLiteral("_"), folder) ||
            !QCoreApplication::installTranslator(frameworkTranslator))
            discard(frameworkTranslator);
        QCoreApplication::installTranslator(translator); // asked first, since it came last
    }
    loadedLanguage = language;
    settings->setValue(keys::language, language);
    QLocale::setDefault(QLocale(language));
    return true;
}

QString languageInUse() { return loadedLanguage; }

QString languageDisplayName(const QString &language)
{
    // The locale data would say "American English" and "español de España", and leave Brazil out.
    if (language == builtInLanguage)
        return QStringLiteral("English");
    if (language == QLatin1String("es"))
        return QStringLiteral("español");
    if (language == QLatin1String("pt_br"))
        return QStringLiteral("português (Brasil)");
    const QString name = QLocale(language).nativeLanguageName();
    return name.isEmpty() ? language : name;
}
