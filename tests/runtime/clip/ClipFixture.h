/*
 * Helps clip tests to draw a node into a transparent image and to read the message of a ClipError.
 */
#pragma once

#include "runtime/clip/ClipLibrary.h"

#include <QPainter>

inline QImage paint(const Node& node, double scale = 1, QSize size = { 100, 100 })
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    node.paint(painter, QTransform::fromScale(scale, scale), 1);
    return image;
}

/// What a refusal says.
inline QString messageOf(const std::function<void()>& work)
{
    // Other exceptions aren't caught and reach the test.
    try {
        work();
    } catch (const ClipError& error) {
        return error.message();
    }
    return "no error";
}
