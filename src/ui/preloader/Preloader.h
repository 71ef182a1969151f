#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/display/Sprite.h"

/// The loading screen, as the application reports to it.
class IPreloader {
public:
    virtual ~IPreloader() = default;
    /// The loaded part of the program itself.
    virtual void setPercent(double percent) = 0;
    /// The steps that move the bar.
    virtual void setListNoteInterests(const QStringList& steps) = 0;
    virtual void requestFinished(const QString& step) = 0;
    virtual Ref<Clip> displayObject() const = 0;
    virtual void dispose() = 0;
};

/// A picture as high as the stage, with a bar that fills from the program's first frame until the game is
/// seen. Its skin has a clip `progress` with the bar, `loaderProgressBar`, and may have a `sizePanel` there
/// that tells what is to fill the stage.
class Preloader : public Object, public IPreloader {
public:
    explicit Preloader(const Ref<Clip>& skin);

    void setPercent(double percent) override { m_bytesLoaded = percent / 100; }
    void setListNoteInterests(const QStringList& steps) override { m_listNoteInterests = steps; }
    void requestFinished(const QString& step) override;
    Ref<Clip> displayObject() const override { return m_container; }
    void dispose() override;

    /// The bar gives way while the player has to decide something.
    void hideImage() { progress().setVisible(false); }
    void showImage() { progress().setVisible(true); }

private:
    Clip& progress() const { return *m_skin->need("progress"); }
    void enterStage();
    void leaveStage();
    void layout();
    void update();

    const Ref<Clip> m_container = make<Clip>();
    const Ref<Shape> m_background = make<Shape>();
    Ref<Clip> m_skin;
    QStringList m_listNoteInterests;
    int m_numFinished = 0;
    double m_bytesLoaded = 0; // a part of 1, as the next one
    double m_requestHandled = 0;
    int m_frame = 1; // of the bar, where it plays to
};
