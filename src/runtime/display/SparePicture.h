#pragma once

#include "runtime/core/Object.h"

#include <QImage>

/// A picture that can be painted anew, such as a drawing in one size, kept for the next time that it is
/// shown.
///
/// All of them share the room of a few screens. What was longest unseen goes first; what is on the screen
/// stays.
class SparePicture {
public:
    SparePicture() = default;
    explicit SparePicture(const QImage& image);

    /// Whether it is still there. An empty picture can be kept too.
    bool isKept() const { return bool(m_entry); }
    /// Null once it has gone. Whoever asks shows it.
    QImage image() const;

    /// After all that is on the screen was painted: lets go of the others until so many bytes are enough.
    static void makeRoom(double bytes);

private:
    struct Entry;
    struct Shelf;

    Weak<Entry> m_entry;
};
