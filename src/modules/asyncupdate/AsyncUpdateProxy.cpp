/*
 * Turns a record of the backend into an update, keeps it in m_updates and gives it to
 * SuperTimerProxy as the content of a timer. When the timer's notification comes,
 * handleUpdateTimeout drops the update, changes the target and sends the update's own
 * notification. A class needs its mapper from addMapper before changes for its records can be
 * added. List and timers must stay in step, so removal touches both.
 */
#include "modules/asyncupdate/AsyncUpdateProxy.h"

#include "common/errors/InvalidArgumentError.h"
#include "common/timer/SuperTimerProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/MappingUtil.h"

void AsyncUpdateMapper::mapData(const Value& target, const Value& source)
{
    const auto update = target.as<AsyncUpdateVO>();
    update->isIncremental = truth(readMember(source, "is_incremental"));
    update->time = plainNumber(readMember(source, "time"));
    update->update
        = make<Dict>(Dict { { readMember(source, "name").toString(), readMember(source, "value") } });
}

void AsyncUpdateProxy::addMapper(const Class* type, const Ref<IDataMapper>& mapper)
{
    if (!type)
        throw InvalidArgumentError("type", Value());
    if (!mapper)
        throw InvalidArgumentError("mapper", Value());
    m_mappers.insert(type, mapper);
}

void AsyncUpdateProxy::addAsyncUpdate(
    const Ref<Object>& target, const Value& record, const QString& notification)
{
    if (!m_mappers.contains(&target->type()))
        throw Error("no mapper found to map value object object " + target->type().name());
    const auto update = make<AsyncUpdateVO>();
    AsyncUpdateMapper().mapData(update, record);
    update->target = target;
    update->notification = notification;
    // Kept before the timer is added, because a change that is due already is made within addTimer
    // and must find its entry here to erase it.
    m_updates.push_back(update);

    const auto timer = make<SuperTimerVO>();
    timer->content = update;
    timer->endTime = update->time;
    timer->notificationOrCallback = AsyncUpdateDefines::CMD_ASYNC_UPDATE_TIMEOUT;
    find<SuperTimerProxy>()->addTimer(timer);
}

void AsyncUpdateProxy::removeAsyncUpdates(const Ref<Object>& target)
{
    std::erase_if(m_updates, [&](const Ref<AsyncUpdateVO>& update) {
        if (!(update->target == target))
            return false;
        find<SuperTimerProxy>()->removeTimerByContent(update);
        return true;
    });
}

void AsyncUpdateProxy::replaceUpdates(
    const Ref<Object>& target, const Value& records, const QString& notification)
{
    if (!records.is<AnyList>())
        return;
    // An empty list therefore cancels all that was announced for the target.
    removeAsyncUpdates(target);
    for (const Value& record : elements(records))
        addAsyncUpdate(target, record, notification);
}

double AsyncUpdateProxy::nextTime() const
{
    // A time that is NaN never becomes the minimum, since the comparison with it fails.
    double next = INFINITY;
    for (const auto& update : m_updates)
        next = std::min(next, update->time);
    return next;
}

/// Changes the named field alone: a record's own mapper may reset all that an object doesn't have.
void AsyncUpdateProxy::handleUpdateTimeout(const Ref<AsyncUpdateVO>& update)
{
    // Dropped before the notification goes out, so that a listener asking for nextTime no longer
    // counts it.
    std::erase(m_updates, update);
    const auto mapper = m_mappers.value(&update->target->type());
    const auto convention = Ref<ConventionMapper>(dynamic_cast<ConventionMapper*>(mapper.get()));
    const auto& [wireName, value] = *update->update->begin();
    const QString name = under_scoreToCamelCase(wireName);
    // An amount of 5 on a field of 40 writes 45. If the field holds no number or the amount is
    // NaN, nothing is written, yet the notification is still sent.
    if (update->isIncremental) {
        const double amount = plainNumber(value);
        if (const Value present = readMember(update->target, name); present.isNumber() && !std::isnan(amount))
            writeMember(update->target, name, plainNumber(present) + amount);
    } else
        (convention ? convention : make<ConventionMapper>())->mapData(update->target, update->update);
    send(update->notification, update->target);
}
