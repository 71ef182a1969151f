#pragma once

#include "isoengine/ui/factory/IIsoEngineObjectUiFactory.h"
#include "isoengine/view/FingerControl.h"
#include "runtime/input/PointerEvent.h"
#include "runtime/mvc/Mediator.h"

class IsoEngineActionProxy;
class IsoEngineGridProxy;
class IsoEngineObjectVO;
class IsoEngineProxy;

/// Stands between the engine's view and the rest: makes the objects' sprites, shows the one that is being
/// placed or moved and puts it down, leads the camera, and tells where things are seen.
class IsoEngineMediator : public Mediator {
public:
    static constexpr auto NAME = "IsoEngineMediator";

    explicit IsoEngineMediator(const Ref<IsoView>& view);

    const Ref<IsoView>& ui() const { return m_view; }
    /// All that stands on the grid, and above it the ghost: the one object that is being placed or moved.
    const Ref<IsoScene>& contentScene() const { return m_contentScene; }
    const Ref<IsoScene>& ghostScene() const { return m_ghostScene; }

    /// From now on the factory makes the sprites of the objects of exactly that class.
    void registerUiFactory(const Ref<IIsoEngineObjectUiFactory>& factory, const Class& objects);
    /// The sprite of an object, or none if it isn't to be seen. An error for an unknown class.
    Ref<IIsoEngineObjectUi> createUi(const Ref<IsoEngineObjectVO>& object) const;

    /// Flat things hide each other in the order in which they came into the scene. To be called for one that
    /// has just come: what lies on it, in any cell, comes above it again. Ground pieces lie below everything.
    void raiseWhatLiesOn(const Ref<IsoEngineObjectVO>& object);
    /// Renders a container without what it holds, if one is given, and then all scenes.
    void forceRender(const Ref<IsoContainer>& container = {});
    /// Moves all that is seen by so many pixels, as far as the camera may go.
    void moveView(QPointF way) { m_camera->pan(-way); }
    /// Draws an object anew, whatever has changed: its state, its size, or the side that it shows.
    void rotateItemInstance(const Ref<IsoEngineObjectVO>& object);
    /// Shows whether the object could stand where it is.
    void setHighlight(const Ref<IsoEngineObjectVO>& object, bool hasValidPosition);

    /// The point of the stage at which a point of the object is seen; see `IsoEngineCoordinatesDefines`. A
    /// whole one unless it is to be precise.
    QPointF getIScreenCoordinates(const Ref<IsoEngineObjectVO>& object, const QString& anchor = "originPoint",
        bool precise = false) const;
    /// The position of the cell under a finger; none without a grid.
    std::optional<QPoint> getGridPositionByTouch(const gpu::Touch& touch) const
    {
        return m_finger->cellUnder(touch);
    }

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void spaceChanged();
    void gridChanged();
    void centreOnGrid();
    void showGhost(const Ref<IsoEngineObjectVO>& ghost);
    void bringIntoView(const Ref<IsoEngineObjectVO>& ghost);
    void returnGhost(const Ref<IsoEngineObjectVO>& ghost);
    void zoomRequested(const Value& zoom);
    void stepZoom(bool isCloser, std::optional<QPointF> centre = {});
    void zoomChanged(const Value& zoom);
    void resized();
    void keepInLimits();

    void registerEvents();
    void unregisterEvents();
    void turnWheel(PointerEvent& event);
    void tapped(QPoint position, bool shift);
    void dragObject(const Ref<IsoEngineObjectVO>& object, QPoint position);
    void releaseGhost(const Ref<IsoEngineObjectVO>& ghost, bool shift);
    void renderContent() { m_contentScene->render(); }

    /// A position as sprites take it, counted from the corner of the grid.
    QPointF cellOf(const Pt& position) const;

    const Ref<IsoView> m_view;
    const Ref<CameraControl> m_camera;
    const Ref<IsoScene> m_contentScene = make<IsoScene>();
    const Ref<IsoScene> m_ghostScene = make<IsoScene>();
    std::map<const Class*, Ref<IIsoEngineObjectUiFactory>> m_factories;

    Ref<IsoEngineProxy> m_engine;
    Ref<IsoEngineActionProxy> m_action;
    Ref<IsoEngineGridProxy> m_grid;
    Ref<FingerControl> m_finger;
    bool m_staysInLimits = true; // also while the zoom changes
};
