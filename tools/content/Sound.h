#pragma once

#include <QByteArray>
#include <QString>

/// Plays a score and answers the sound as a WAV file. The scores and their format: content/sounds/README.md.
QByteArray playScore(const QString& score);
