#pragma once

#include <QString>

// A group of pinned windows. In the history header its members stand in the order id, title, pasterCount.
struct ImageGroup
{
    QString id; // the name of its folder
    int pasterCount = 0;
    QString title; // empty: the default title is shown

    bool operator==(const ImageGroup &) const = default;
};

// What menus are told of a group.
struct ImageGroupInfo
{
    QString title;
    int pasterCount = 0;
    bool isCurrent = false;
};
