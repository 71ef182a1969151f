/*
 * Shows a loading screen whose bar follows the loaded bytes and the finished requests. While the
 * container is on the stage, it is laid out at each resize and the bar is updated on every frame;
 * leaving the stage ends both. `requestFinished` only stores the progress, which the next `update`
 * turns into a frame of the bar.
 */
#include "ui/preloader/Preloader.h"

#include "runtime/display/Stage.h"
#include "runtime/time/Clock.h"
#include "ui/utils/ClipUtils.h"

#include <numbers>

Preloader::Preloader(const Ref<Clip>& skin)
    : m_skin(skin)
{
    skin->goToAndStop(1);
    progress().goToAndStop(1);
    if (const auto panel = progress().child("sizePanel"))
        panel->setVisible(false);
    m_container->add(m_background);
    m_container->add(skin);
    m_container->on(Node::ADDED_TO_STAGE, this, &Preloader::enterStage);
    m_container->on(Node::REMOVED_FROM_STAGE, this, &Preloader::leaveStage);
}

void Preloader::enterStage()
{
    m_container->stage()->on(Stage::RESIZE, this, &Preloader::layout);
    Clock::get().onFrame(this, &Preloader::update);
    layout();
    update();
}

void Preloader::leaveStage()
{
    m_container->stage()->off(Stage::RESIZE, this, &Preloader::layout);
    Clock::get().offFrame(this, &Preloader::update);
}

void Preloader::layout()
{
    const Stage& stage = *m_container->stage();
    const auto panel = progress().child("sizePanel");
    // The hidden panel, if there is one, marks the part of the skin that fills the stage's height;
    // what lies beyond it may be cut off. It is measured in the skin's own coordinates, so the
    // scale from an earlier layout doesn't count.
    const QRectF picture = panel ? panel->bounds(m_skin.get()) : m_skin->bounds();
    const double scale = stage.stageHeight() / picture.height();
    m_skin->setScale(scale);
    m_skin->setPosition(stage.stageWidth() / 2, stage.stageHeight() / 2);
    // The background is needed only where the picture leaves the sides free: 800 wide at a scale
    // of 1.5 covers 1200 of a stage of 1600.
    m_background->setVisible(picture.width() * scale < stage.stageWidth());

    const QRectF box(0, 0, stage.stageWidth(), stage.stageHeight());
    m_background->canvas()
        .clear()
        .fill({ Gradient::Kind::Linear, box, { { 0xFEFEFE, 1, 0 }, { 0xBABABA, 1, 255 } },
            std::numbers::pi / 2 })
        .rectangle(box);
}

void Preloader::requestFinished(const QString& step)
{
    // With five steps listed, the second one to finish gives 2 / 4 = 0.5. The fifth gives 1.25,
    // which `update` caps.
    if (m_listNoteInterests.contains(step))
        m_requestHandled
            = ++m_numFinished / double(m_listNoteInterests.size() - 1); // the last one is the game itself
}

void Preloader::update()
{
    const auto bar = progress().need("loaderProgressBar");
    const double done = std::min(1.0, 0.1 * m_bytesLoaded + 0.9 * m_requestHandled);
    // Frames count from 1. With all bytes loaded and half of the requests done, `done` is 0.55,
    // and a bar of 51 frames goes to int(27.5) + 1 = 28.
    const int frame = int(done * (bar->totalFrames() - 1)) + 1;
    if (frame <= m_frame) // it never goes back
        return;
    m_frame = frame;
    ClipUtils::playFrames(bar, bar->currentFrame(), frame);
}

void Preloader::dispose()
{
    if (!m_skin)
        return;
    // `leaveStage` needs the stage, so it is called only while there is one. The listeners go
    // afterwards, so that a later removal doesn't call it again.
    if (m_container->stage())
        leaveStage();
    m_container->off(this);
    ClipUtils::stopPlayback(progress().need("loaderProgressBar"));
    m_listNoteInterests.clear();
    m_skin = nullptr;
}
