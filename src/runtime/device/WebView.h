#pragma once

#include "runtime/display/Stage.h"
#include "runtime/event/LoadEvent.h"

/// A page is about to be shown, or is shown, in a web view.
class LocationEvent : public Event {
public:
    static constexpr auto CHANGING = "locationChanging";
    static constexpr auto CHANGE = "locationChange";

    LocationEvent(const QString& type, const QString& location)
        : Event(type)
        , location(location)
    {
    }

    const QString location;
};

/// Shows web pages over the stage. Besides `LocationEvent`s it tells `LoadEvent::COMPLETE` and
/// `ErrorEvent::IO_ERROR`, never before `load` returns.
///
/// This one has no view of its own: it opens the page in the system's browser and then counts as complete.
/// Where a platform has a view, `factory` makes it.
class WebView : public EventDispatcher {
public:
    static constexpr int NO_BROWSER = 1; // the id of the error when there is none

    static Ref<WebView> create() { return factory(); }
    static Ref<WebView> (*factory)();

    virtual void setStage(const Ref<Stage>& stage) { m_stage = stage; }
    /// On the stage; empty at first, so that nothing shows.
    virtual void setViewPort(const QRectF& viewPort) { m_viewPort = viewPort; }
    const QRectF& viewPort() const { return m_viewPort; }
    /// Whether pages are seen in the view port; else they are in a window of their own.
    virtual bool isOnStage() const { return false; }
    virtual void load(const QString& address);
    /// Takes it off the stage. Nothing more is told.
    virtual void dispose();

private:
    void tell(const QString& address, const Ref<ErrorEvent>& error);

    Weak<Stage> m_stage;
    QRectF m_viewPort;
    bool m_disposed = false;
};
