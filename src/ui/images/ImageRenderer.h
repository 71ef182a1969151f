#pragma once

#include "runtime/net/Loader.h"
#include "ui/assets/AssetLoader.h"
#include "ui/components/AbstractRenderer.h"

/// Shows one picture by its address. The item is the address, or a record that has it under a dotted path.
class ImageRendererBase : public AbstractRenderer, public IAssetListener {
public:
    /// The picture's box. With one side below 0 the picture keeps its proportions and fits the other; else it
    /// is stretched.
    using Size = std::optional<QPointF>;

    /// The renderer and what it shows, after each load; nothing shown after a failed one.
    Signal<Ref<ImageRendererBase>, Ref<Node>> imageUpdateSignal;

    void setSize(Size size);
    /// Takes the picture away. Its address stays, so that the same one isn't loaded again.
    void clearImage();
    void dispose() override;

    void assetLoaded(const QString& url, const Value& resource) override;
    void assetError(const QString& url) override
    {
        if (url == m_url) // nobody waits for an earlier one
            imageUpdateSignal.dispatch(this, nullptr);
    }

protected:
    ImageRendererBase(const QString& propertyName, const Ref<Container>& container, Size size,
        double hAlignment, bool useCaching);

    void render(const Value& item) override;
    Ref<Container> container() const { return displayObject().as<Container>(); }
    /// What shows the loaded file; none if it can't be shown.
    virtual Ref<Node> makeImage(Loader& loader) = 0;
    virtual void fit(Node& image);
    const Ref<Node>& image() const { return m_image; }
    Size m_size;

private:
    QString urlOf(const Value& item) const;
    void load();
    void align(Node& image);
    void dropImage();

    const QString m_propertyName; // null when the item is the address
    const double m_hAlignment; // the side that lies on the container's origin: left above 0, right below,
                               // else the middle
    const bool m_useCaching;
    QString m_url;
    Ref<Node> m_image;
};

class ImageRenderer : public ImageRendererBase {
public:
    /// `downScaleToSourceSize` shows the picture in its own size on the screen, or smaller to fit.
    explicit ImageRenderer(const QString& propertyName, const Ref<Container>& container = {}, Size size = {},
        double hAlignment = 1, bool useCaching = false, bool downScaleToSourceSize = false);

protected:
    Ref<Node> makeImage(Loader& loader) override;
    void fit(Node& image) override;

private:
    const bool m_downScaleToSourceSize;
};

/// The same in the GPU tree, for pictures alone.
class GpuImageRenderer : public ImageRendererBase {
public:
    explicit GpuImageRenderer(const QString& propertyName, const Ref<Container>& container = {},
        Size size = {}, double hAlignment = 1, bool useCaching = false);
    /// Of the picture; before it is there, as asked for.
    QPointF size() const;
    void assetLoaded(const QString& url, const Value& resource) override;

protected:
    Ref<Node> makeImage(Loader& loader) override;
};
