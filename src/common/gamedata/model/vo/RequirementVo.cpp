/*
 * Words a requirement for the player: it collects the parts above 0, then joins them with commas
 * and a last "and". Contracts and the fields of a transfer aren't told.
 */
#include "common/gamedata/model/vo/RequirementVo.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/locale/Texts.h"

void RequirementVo::describe(Description& d) { d.fields<RequirementVo>(); }

QString formatRequirements(const RequirementVo& requirement, bool withoutLevelAndLeague, bool withIcons)
{
    const auto amount = [&](int money, const char* icon, const QString& text) {
        const QString number = NumberFormatter().format(money);
        return withIcons ? number + icon : StringUtils::replace(text, { number });
    };
    // A function of its own, as it serves both a price above 0 and the case in which nothing else
    // is left to tell.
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
    if (parts.isEmpty())
        return standardMoney();
    // The last part is taken off first, so that "and" stands only before it: three parts give "a,
    // b and c", two "a and b", one just "a".
    const QString last = parts.takeLast();
    return parts.isEmpty() ? last : parts.join(", ") + " " + _("and") + " " + last;
}
