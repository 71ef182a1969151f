#pragma once

#include "Drawing.h"

#include <QByteArray>

/// Many pictures on one page, and the description that tells where each lies.
struct Atlas {
    QImage page;
    QByteArray description;
};

/// Both sizes describe the same pictures; the second has half the pixels each way.
struct AtlasPair {
    Atlas full;
    Atlas half;
};

/// Takes off the pictures' transparent borders and packs them closely. An error if they don't fit on one
/// page.
AtlasPair makeAtlas(std::vector<Picture> pictures);

/// Finds a place for each box on a page of at most `limit` each way, as small as it can. Returns the places,
/// none if there is no room.
std::vector<QPoint> pack(const std::vector<QSize>& boxes, int limit);
