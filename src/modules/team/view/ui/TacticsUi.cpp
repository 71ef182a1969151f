/*
 * Shows a team's hardness and alignment on two sliders and writes the bonuses that follow from
 * them as percentages. The constructor fills in the fixed texts; setTacticalData then converts
 * both numbers to the sliders' range and derives the bonuses from the same values.
 */
#include "modules/team/view/ui/TacticsUi.h"

#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"

namespace {

// An integer has no negative zero, so a bonus of -0.0 reads 0%.
QString percent(double number) { return QString::number(toInt(roundHalfUp(number))) + "%"; }

} // namespace

TacticsUi::TacticsUi(const Ref<Clip>& clip)
    : m_clip(clip)
    , m_hardness(m_widgets.add<SliderUi>(clip->need("affortslider"), clip->need("handleAffort")))
    , m_alignment(m_widgets.add<SliderUi>(clip->need("alignmentSlider"), clip->need("handleAlignment")))
{
    const std::pair<const char*, QString> texts[] {
        { "tfHeaderCommitment", _("Commitment") },
        { "tfLabelStrength", _("Team strength") },
        { "tfLabelDescription",
            _("A strong commitment increses the chances of your players getting red cards or getting "
              "injured.") },
        { "tfHeaderOrientation", _("Orientation") },
        { "tfLabelDefense", _("Defense") },
        { "tfLabelAttack", _("Attack") },
        { "tfHeaderCardstash", _("Your Cards") },
        { "tfLabelSelectDesc", _("Select your Action Cards for the next match.") },
        { "labelNoNextGame", _("You have no next match.") },
    };
    for (const auto& [name, text] : texts)
        clip->write(name, text);
}

void TacticsUi::setTacticalData(double hardness, double alignment)
{
    // Maps -100 to 100 onto 0 to 1. Alignment 50 gives 0.75, hence 5% for the offence and -5% for
    // the defence; the two always mirror each other. Hardness 50 gives a bonus of 10%.
    const double orientation = 0.5 + alignment / 200;
    m_hardness->setValue(hardness / 100);
    m_alignment->setValue(orientation);
    m_clip->write("hardnessBonus", percent(hardness / 100 * 20));
    m_clip->write("offenseBonus", percent((2 * orientation - 1) * 10));
    m_clip->write("defenseBonus", percent(-(2 * orientation - 1) * 10));
}
