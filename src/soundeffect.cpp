#include <QSoundEffect>

// A library of its own, which the program loads with the first sound.
extern "C" Q_DECL_EXPORT QObject *createSoundEffect() { return new QSoundEffect; }
