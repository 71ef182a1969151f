/*
 * Shared steps for the engine's commands: an object's sprite is made, then placed, and released at
 * the end.
 */
#include "isoengine/controller/EngineCommands.h"

#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"

void EngineCommand::makeSprite(const Ref<IsoEngineObjectVO>& object) const
{
    if (!object->sprite)
        object->sprite = view()->createUi(object);
}

void EngineCommand::placeSprite(const Ref<IsoEngineObjectVO>& object) const
{
    if (!object->sprite)
        return;
    // With the origin at (-10, -10), a flat position of (3, 4) lands on (-7, -6).
    const QPointF cell = find<IsoEngineGridProxy>()->grid()->origin + object->position.flat();
    object->sprite->setPosition(cell.x(), cell.y());
}

// The object's own sprite field isn't cleared here; while it is set, makeSprite makes no new one.
void EngineCommand::releaseSprite(const Ref<IIsoEngineObjectUi>& sprite)
{
    if (sprite->hasParent())
        sprite->parent()->removeChild(sprite);
    sprite->dispose();
}

void EngineCommand::dropRules() const
{
    engine()->setPositionValidator({});
    action()->setPositionSnapper({});
}
