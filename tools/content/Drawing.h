#pragma once

#include <QImage>
#include <QString>

#include <vector>

struct Picture {
    QString name; // such as "btnCloseUp.png"
    QImage image;
};

/// Paints an SVG document in its own size.
QImage paint(const QString& file);

/// The pictures that a document holds: one with the file's name, or, if it is a sheet, one for each nested
/// `<svg id="walk_1.png" x y width height>`.
std::vector<Picture> picturesOf(const QString& file);
