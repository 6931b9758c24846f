#pragma once

#include <QString>

// What menus are told of a group.
struct ImageGroupInfo
{
    QString title;
    int pasterCount = 0;
    bool isCurrent = false;
};
