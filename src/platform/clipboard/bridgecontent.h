#pragma once

#include <QVariantMap>

// How the clipboard of a Wayland desktop travels between this program and its helper. The bus takes no more than 64 MB
// at once, and photos on several screens are larger: it only carries the descriptor of a file in memory.

QVariant packedForBridge(const QVariantMap &content);
QVariantMap unpackedFromBridge(const QVariant &packed); // empty unless it is whole
