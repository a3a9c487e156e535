/*
 * Shows one kind of points with its icon, name and number. The number goes through
 * InfoBarItem::getValue for most kinds, and lastVal_ spares the label a rewrite when nothing has
 * changed.
 */
#include "client/widgets/points/PointInfoItem.h"

#include <utility>

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(PointInfoItem, Component, valueType, icon, optional(tmp_name), amount)

TexturePath PointInfoItem::iconOf(ValueType type) {
    using enum InfoBarItem::ValueType;
    // Topaz becomes Icon/Point_sprite/topaz_nobg.png. Both kinds of crystal share a picture, and
    // WrappingPaper, which isn't listed, gets an empty path.
    static constexpr std::pair<ValueType, const char*> names[] = {
        {Gold, "coin"},         {Crystal, "crystal"},     {CharacterCrystal, "crystal"},
        {Topaz, "topaz"},       {Mileage, "mileage"},     {WarpPoint, "warppoint"},
        {ArenaPoint, "arena"},  {SkyLight, "skylight"},   {SkillPoint, "skill"},
        {JobPoint, "skilljob"}, {MasteryPoint, "mastery"}};
    for (const auto& [each, name] : names) {
        if (each == type) return TexturePath(format("Icon/Point_sprite/{0}_nobg.png", name));
    }
    return {};
}

// Differs from the bar's numbers in two kinds: WrappingPaper is 0 here, and CharacterCrystal, for
// which InfoBarItem has no case, comes from the team.
int64_t PointInfoItem::getValue(ValueType type) {
    if (type == ValueType::WrappingPaper) return 0;
    if (type != ValueType::CharacterCrystal) return InfoBarItem::getValue(type);
    return Session::getTeamInfo() ? mine().team.characterCrystal : 0;
}

void PointInfoItem::onEnable() {
    DoInvalidate();
    GUIHelper::setText(tmp_name, textOf("pointnames", valueType));
}
void PointInfoItem::DoInvalidate() {
    const int64_t value = getValue(valueType);
    if (std::exchange(lastVal_, value) != value) GUIHelper::setLong(amount, value, true);
    GUIHelper::setSprite(icon, iconOf(valueType));
}

} // namespace game
