/*
 * Records images instead of painting them, so that the same pictures can be drawn later without
 * the tree they came from. The object is device and engine in one: a QPainter opened on it gets it
 * back from paintEngine(), hands it the transform through updateState and then the images. The
 * painter has to be moved by MARGIN both ways, which drawImage takes off again.
 */
#pragma once

#include <QPaintEngine>
#include <QPainter>

#include <vector>

/// Writes down which part of which image is drawn where, on a surface large enough for all.
class Draws : public QPaintDevice, public QPaintEngine {
public:
    struct Draw {
        QRectF place;
        QImage image;
        QRectF source;
    };
    std::vector<Draw> list;
    static constexpr int MARGIN = 10'000;

    Draws()
        : QPaintEngine(AllFeatures)
    {
    }

    bool begin(QPaintDevice*) override { return true; }
    bool end() override { return true; }
    Type type() const override { return User; }
    void updateState(const QPaintEngineState& state) override { m_transform = state.transform(); }
    // The base class demands this one. Pixmaps leave no entry in the list.
    void drawPixmap(const QRectF&, const QPixmap&, const QRectF&) override { }
    void drawImage(
        const QRectF& place, const QImage& image, const QRectF& source, Qt::ImageConversionFlags) override
    {
        list.push_back({ m_transform.mapRect(place).translated(-MARGIN, -MARGIN), image, source });
    }

protected:
    QPaintEngine* paintEngine() const override { return const_cast<Draws*>(this); }
    int metric(PaintDeviceMetric metric) const override
    {
        if (metric == PdmWidth || metric == PdmHeight)
            return 2 * MARGIN;
        if (metric == PdmDevicePixelRatio)
            return 1;
        // Qt wants this ratio as an integer, multiplied by its fixed scale.
        if (metric == PdmDevicePixelRatioScaled)
            return int(devicePixelRatioFScale());
        return metric == PdmDepth ? 32 : 96; // or dots per inch
    }

private:
    QTransform m_transform;
};
