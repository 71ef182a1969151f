#pragma once

#include "runtime/gpu/Sprite.h"
#include "tessaly/display/IsoScene.h"

class IsoView;

/// Draws something for a view each time that it is rendered.
class IViewRenderer : public Object {
public:
    virtual void renderView(IsoView& view) = 0;
};

/// What is seen of the engine's world, and the camera. Scenes are moved under the screen, and scaled around
/// the zoom container's place. Nothing is rendered unless it is asked for.
///
/// Tells each move of the camera with an `IsoEvent::MOVE`, and a new size with an `IsoEvent::RESIZE`.
class IsoView : public EventDispatcher {
public:
    IsoView();

    /// The root. Touches anywhere in the view reach it.
    Ref<Container> displayObject() const;
    /// Its scale is the zoom, and its place the point that stays where it is while zooming.
    const Ref<gpu::Sprite> zoomContainer = make<gpu::Sprite>();
    /// What the camera moves: a picture below the scenes, the scenes, and a picture above them.
    const Ref<gpu::Sprite>& mainContainer() const { return m_main; }
    const Ref<gpu::Sprite>& backgroundContainer();
    const Ref<gpu::Sprite>& foregroundContainer();

    double width() const { return m_size.width(); }
    double height() const { return m_size.height(); }
    QSizeF size() const { return m_size; }
    /// Zooming is then done around the middle.
    void setSize(double width, double height);
    QPointF zoomCoords() const { return m_zoomCoords; } // that middle

    /// From now on that point of the view stays where it is while the zoom changes, and the camera looks at
    /// what is seen there. Nothing moves now.
    void zoomAround(QPointF point);
    double currentZoom() const { return zoomContainer->scaleX(); }
    void setCurrentZoom(double zoom) { zoomContainer->setScale(zoom); }

    /// The point of the projected world that the camera looks at: the one seen where the zoom container is.
    /// Setting it takes effect with the next render.
    const Pt& currentPt() const { return m_current; }
    double currentX() const { return m_current.x; }
    double currentY() const { return m_current.y; }
    void setCurrentX(double x) { aim(&Pt::x, x); }
    void setCurrentY(double y) { aim(&Pt::y, y); }
    /// The same for the point that is seen in the middle of the view.
    double middleX() const { return m_current.x + toMiddle().x(); }
    double middleY() const { return m_current.y + toMiddle().y(); }
    void setMiddleX(double x) { setCurrentX(x - toMiddle().x()); }
    void setMiddleY(double y) { setCurrentY(y - toMiddle().y()); }
    void moveTo(double x, double y);
    void pan(double dx, double dy) { moveTo(m_current.x + dx, m_current.y + dy); }
    /// On a point of the world, or one that is projected already.
    void centerOnPt(const Pt& point, bool isIso = true);
    void centerOnIso(const IsoDisplayObject& object) { centerOnPt(object.isoBounds().centerPt()); }
    void resetMainContainer();
    void reset();

    bool usePreciseValues = false; // if not, the camera stands at whole numbers
    bool autoUpdate = false; // every new aim is rendered at once

    /// The point of the ground at a point of the view, and where on the stage a point of the world is seen.
    Pt localToIso(QPointF point) const;
    QPointF isoToLocal(const Pt& point) const;

    /// Moves the camera if it has a new aim, and renders the scenes if `all` is wished.
    void render(bool all = false);
    bool isInvalidated() const { return m_invalidated; }
    void invalidatePosition() { m_invalidated = true; }

    /// The last one is on top.
    const std::vector<Ref<IsoScene>>& scenes() const { return m_scenes; }
    int numScenes() const { return int(m_scenes.size()); }
    void addScene(const Ref<IsoScene>& scene) { addSceneAt(scene, numScenes()); }
    void addSceneAt(const Ref<IsoScene>& scene, int index);
    bool containsScene(const Ref<IsoScene>& scene) const { return getSceneIndex(scene) >= 0; }
    Ref<IsoScene> getSceneAt(int index) const { return m_scenes.at(index); }
    Ref<IsoScene> getSceneById(const QString& id) const;
    int getSceneIndex(const Ref<IsoScene>& scene) const;
    Ref<IsoScene> removeScene(const Ref<IsoScene>& scene);
    void removeAllScenes();
    std::vector<Ref<IsoScene>> getInvalidatedScenes() const;

    /// Their classes; a new one of each runs at every render.
    const std::vector<const Class*>& viewRenderers() const { return m_viewRenderers; }
    void setViewRenderers(const std::vector<const Class*>& types);

    static void describe(Description& d);

private:
    class Root;

    QPointF pivot() const { return { zoomContainer->x(), zoomContainer->y() }; }
    QPointF toMiddle() const { return (m_zoomCoords - pivot()) / currentZoom(); }
    void lookAt(const Pt& point);
    void aim(double Pt::*axis, double value);
    double rounded(double value) const { return usePreciseValues ? value : roundHalfUp(value); }
    void validatePosition();

    const Ref<Root> m_root;
    const Ref<gpu::Sprite> m_main = make<gpu::Sprite>();
    const Ref<gpu::Sprite> m_sceneContainer = make<gpu::Sprite>();
    Ref<gpu::Sprite> m_background;
    Ref<gpu::Sprite> m_foreground;
    QSizeF m_size { 0, 0 };
    QPointF m_zoomCoords;
    Pt m_current;
    Pt m_target;
    bool m_invalidated = false;
    std::vector<Ref<IsoScene>> m_scenes;
    std::vector<const Class*> m_viewRenderers;
};
