/*
 * Puts the present colours of the theme into a style sheet; ask again after they change.
 */
#include "dialogs/infowindow.h"

#include "ui/theme/themer.h"

QString textStyle()
{
    return QStringLiteral("a { color: %1; } .code { color: %2; background-color: %3; }")
        .arg(Themer::linkColor().name(), Themer::htmlBoxTextColor().name(), Themer::htmlBoxBackgroundColor().name());
}
