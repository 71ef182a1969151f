/*
 * Gives placed items their own run of a state and puts prices into words. A run gets a copy of the
 * state's reward, bound to the item, so the shared catalogue entry stays as it is. The wording of
 * a price joins only the parts above 0.
 */
#include "common/gamedata/model/vo/ItemCategoryVo.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/locale/Texts.h"

RewardVo::RewardVo(const Ref<GameItemInstanceVO>& itemInstance, int experiencePoints, int standardMoney,
    int premiumMoney, int population, int contracts)
    : experiencePoints(experiencePoints)
    , standardMoney(standardMoney)
    , population(population)
    , premiumMoney(premiumMoney)
    , contracts(contracts)
    , itemInstance(itemInstance)
{
}

Ref<RewardVo> RewardVo::clone() const
{
    // The position of premium money gets a fixed 0, and seats have no parameter, so they keep
    // their default 0: 50 standard money, 5 premium money and 100 seats become 50, 0 and 0.
    return make<RewardVo>(itemInstance.lock(), experiencePoints, standardMoney, 0, population, contracts);
}

void RewardVo::describe(Description& d) { d.fields<RewardVo>(); }
void RequirementVo::describe(Description& d) { d.fields<RequirementVo>(); }
void ItemCategoryVo::describe(Description& d) { d.fields<ItemCategoryVo>(); }

QString ItemCategoryVo::toString() const
{
    // The id and name go in together, then each number takes the lowest place still open.
    return QString("Category: %1, %2, %3,%4")
        .arg(id, name)
        .arg(maxAmountOfThisCategory)
        .arg(maxAmountOfThisItem);
}

Ref<StateInstanceVo> StateVo::createInstance(const Ref<GameItemInstanceVO>& target)
{
    if (!target)
        throw ArgumentError("cannot create stateInstance for not statefull object");
    const auto instance = make<StateInstanceVo>();
    instance->state = this;
    instance->target = target;
    // A copy, because the next line binds it to one item while the state serves many.
    instance->reward = reward->clone();
    instance->reward->itemInstance = target;
    return instance;
}

QString formatRequirements(const RequirementVo& requirement, bool withoutLevelAndLeague, bool withIcons)
{
    const auto amount = [&](int money, const char* icon, const QString& text) {
        const QString number = NumberFormatter().format(money);
        // Icons replace only the words for money; level and league step are always written out.
        return withIcons ? number + icon : StringUtils::replace(text, { number });
    };
    const auto standardMoney
        = [&] { return amount(requirement.standardMoney, " {standard_money}", _("%1$s standard money")); };

    QStringList parts;
    if (requirement.standardMoney > 0)
        parts << standardMoney();
    if (requirement.premiumMoney > 0)
        parts << amount(requirement.premiumMoney, " {premium_money}", _("%1$s premium money"));
    if (requirement.level > 0 && !withoutLevelAndLeague)
        parts << StringUtils::replace(_("%1$s level"), { requirement.level });
    if (requirement.leagueStep > 0 && !withoutLevelAndLeague)
        parts << StringUtils::replace(
            requirement.leagueStep == 1 ? _("%1$s league step") : _("%1$s league steps"),
            { requirement.leagueStep });
    // A free thing is told as 0 standard money. This also keeps takeLast() from an empty list.
    if (parts.isEmpty())
        return standardMoney();
    const QString last = parts.takeLast();
    return parts.isEmpty() ? last : parts.join(", ") + " " + _("and") + " " + last;
}
