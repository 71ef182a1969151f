/*
 * Draws the two kinds of rows in a help section: topics as selectable buttons, and articles whose
 * text has a picture and links. Neither row acts on a tap itself; it tells its listeners through a
 * signal, so the owner decides what a topic or an address leads to.
 */
#pragma once

#include "modules/sound/SoundUi.h"
#include "modules/tutorial/model/vo/FAQVos.h"
#include "runtime/display/Sprite.h"
#include "runtime/text/TextField.h"
#include "ui/components/Button.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// A topic as a button.
class FAQTopicListItemRenderer : public WidgetRenderer, public ISelectable {
public:
    explicit FAQTopicListItemRenderer(const Ref<SoundUi>& sound);

    Signal<Ref<FAQTopicsVo>> onTopicSelected;

    void setSelected(bool selected) override { m_button->activate(selected); }

protected:
    // The data has to be a `FAQTopicsVo`, as the result of the cast is used at once.
    void render(const Value& data) override { m_button->setLabel(data.as<FAQTopicsVo>()->header); }

private:
    const Ref<Button> m_button;
};

/// An article: headline, picture and a text with links.
class FAQArticleListItemRenderer : public WidgetRenderer {
public:
    explicit FAQArticleListItemRenderer(const Ref<SoundUi>& sound);

    Signal<QString> openLinkSignal; // the address
    // An article's height depends on its picture, so rows stacked below it have to be placed anew
    // when this fires.
    Signal<> resizeSignal; // the picture came, or won't

    void dispose() override;

protected:
    void render(const Value& data) override;

private:
    void placePicture(const Ref<ImageRendererBase>& renderer, const Ref<Node>& picture);
    void showPicture(const Ref<Node>& picture);
    void layout(double pictureHeight);
    void makeLinks();
    void makeLink(const TextLink& link);

    const Ref<SoundUi> m_sound;
    const Ref<Clip> m_clip;
    const Ref<Node> m_area; // that of the picture
    const double m_areaHeight; // as drawn
    const Ref<TextField> m_description;
    const Ref<ImageRenderer> m_image;
    const Ref<Sprite> m_links = make<Sprite>();
    Widgets m_linkButtons;
};
