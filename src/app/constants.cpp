#include "app/constants.h"

QString windowTitleForKind(int kind)
{
    switch (kind) {
    case windowkind::capture:
        return QStringLiteral("Snipper - Corvella");
    case windowkind::pinned:
        return QStringLiteral("Paster - Corvella");
    case windowkind::shareHelper:
        return QStringLiteral("ShareUiHelper - Corvella");
    }
    return {};
}
