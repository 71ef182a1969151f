#pragma once

#include "runtime/core/Class.h"

#include <QPoint>

/// The grounds of one club. Its cells are counted in three ways: by the backend from the corner of the whole
/// area, as positions from its middle, and by the engine from the corner of the usable area.
class GridVO : public Object {
public:
    FIELDS_OF(GridVO)
    FIELD(QString, id);
    FIELD(QString, userId);
    FIELD(QString, name);
    FIELD(int, width) = 0; // of the whole area, in cells
    FIELD(int, depth) = 0;
    FIELD(int, usableWidth) = 0;
    FIELD(int, usableDepth) = 0;
    FIELD(double, population) = 0;
    FIELD(double, populationCapacity) = 0;
    FIELD(double, stadiumCapacity) = 0;
    FIELD(QString, teamId);
    FIELD(int, ticketBasePrice) = 0;

    /// What is added to a position to get the backend's cell.
    QPoint middle() const { return { width / 2, depth / 2 }; }

    static void describe(Description& d);
};
