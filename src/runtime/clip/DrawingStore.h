#pragma once

#include <QImage>
#include <QRectF>

#include <functional>

/// What drawings look like, kept on disk for later runs of the program: else a start would spend most of its
/// time on painting the same shapes again. An entry is found by all that it was made of, so that none is ever
/// out of date.
class DrawingStore {
public:
    struct Entry {
        QRectF box;
        QImage picture;
    };

    /// Without a folder nothing is kept.
    static void setFolder(const QString& path);
    /// What `make` gives for this source, or gave in an earlier run.
    static Entry get(const QString& source, const std::function<Entry()>& make);
};
