#pragma once

#include <QColor>
#include <QImage>
#include <QPainter>

class Node;

/// How the trees are drawn wherever they are seen.
inline constexpr QPainter::RenderHints SMOOTH = QPainter::Antialiasing | QPainter::SmoothPixmapTransform;

/// The picture of a tree, as a window of that size would show it.
QImage paintToImage(const Node& tree, QSize size, const QColor& background = Qt::transparent);
