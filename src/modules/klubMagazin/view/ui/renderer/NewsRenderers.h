#pragma once

#include "modules/news/model/vo/NewsVo.h"
#include "runtime/text/TextField.h"
#include "ui/components/Button.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// News as a headline and two lines.
class NewsListItemRenderer : public WidgetRenderer {
public:
    using IsNew = std::function<bool(const Ref<NewsVo>&)>;
    explicit NewsListItemRenderer(const IsNew& isNew);

    Signal<Ref<NewsVo>> newsSelected;

protected:
    void render(const Value& news) override;

private:
    void showTeaser(const QString& content);
    void select();

    const Ref<Clip> m_clip;
    const IsNew m_isNew;
    const Ref<Button> m_more;
};

/// News in full, with their picture.
class NewsDetailItemRenderer : public WidgetRenderer {
public:
    NewsDetailItemRenderer();

protected:
    void render(const Value& news) override;

private:
    void placePicture(const Ref<ImageRendererBase>& renderer, const Ref<Node>& picture);
    void placeText();

    const Ref<Clip> m_clip;
    const Ref<ImageRenderer> m_image;
    Ref<Node> m_picture; // of the present news
    QString m_imageUrl;
};

/// An article of a news channel as a teaser. It opens in the browser.
class FeedListItemRenderer : public WidgetRenderer {
public:
    FeedListItemRenderer();

protected:
    void render(const Value& item) override;

private:
    const Ref<Clip> m_clip;
    const Ref<Button> m_more;
    const Ref<ImageRenderer> m_image;
    QString m_link;
};
