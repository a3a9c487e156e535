/*
 * Draws one state of a unit in two forms: a bare icon, and a card with name, text and remaining
 * time. Both forms share showIcon. A card's height is worked out in two places, in getLayoutSize
 * for the grid and in Set for the text holder, and both go through countLines and textHeight so
 * that they agree. countLines mirrors the lines that textOf adds for units, shield and state name,
 * so these two have to change together.
 */
#include "client/hud/states/CombatantStateHud.h"

#include <algorithm>

#include "client/assets/text/LocalStringMgr.h"
#include "client/inventory/icons/ItemIconSettings.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/time/UITimeUpdater.h"
#include "core/math/ToInteger.h"
#include "core/time/TimeUtil.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CombatantStateHud, Component, image, plusIcon)
AUTHORED(CombatantStateDetail, Component, bufBg, debufBg, image, smallImage, plusIcon, tmp_name, msgHolder,
         tmp_text, tmp_time, bufColor, debufColor, baseTextLine)

static void showIcon(const IMonsterStateView& state, Image& image, SceneObject& plusIcon) {
    const TexturePath icon = state.Icon();
    image.object()->setActive(bool(icon));
    if (icon) GUIHelper::setSprite(&image, icon);
    plusIcon.setActive(state.ShowPlus());
}

void CombatantStateHud::Set(const IMonsterStateView& state) {
    showIcon(state, *image, *plusIcon);
}

// --- A card ---

// Takes from the template how high one line is, and how high everything around the text.
void CombatantStateDetail::measure() {
    // Runs once, as exchange sets the flag and gives back its old value. Set changes the height of
    // msgHolder later, so the sizes must be taken before the first card is filled.
    if (std::exchange(initBaseSize_, true)) return;
    const Vector2 text = Rect::of(*tmp_text->object()).size();
    textBoxWidth_ = text.x;
    textBoxOrgHeight_ = text.y;
    // A text box 40 high with baseTextLine 2 gives 20 for one line. baseTextLine must not be 0.
    textBoxBaseHeight_ = text.y / static_cast<float>(baseTextLine);
    heightOffset_ = Rect::of(*object()).size().y - text.y;
}
float CombatantStateDetail::textHeight(int32_t lines) const {
    // The box gets no lower than in the template: with 20 a line and 40 at first, one line still
    // takes 40, and three take 60.
    return std::max(textBoxOrgHeight_, textBoxBaseHeight_ * static_cast<float>(lines));
}

// Empty for MonsterStateType::None, which countLines and textOf both take as no line at all.
static std::string stateNameOf(const IMonsterStateView& state) {
    const MonsterStateType type = state.StateType();
    return type == MonsterStateType::None ? "" : MonsterDescTool::BuildStateName(type, true).get();
}
static int32_t countLines(const IMonsterStateView& state) {
    return static_cast<int32_t>(state.Units().size()) + (state.Shield() ? 1 : 0) +
           (stateNameOf(state).empty() ? 0 : 1);
}

Vector2 CombatantStateDetail::getLayoutSize(const std::any& data) {
    // This form of any_cast gives null instead of throwing when data holds another type.
    const auto* const state = std::any_cast<StateView>(&data);
    if (!state || !*state) return {};
    measure();
    return {textBoxWidth_, textHeight(countLines(**state)) + heightOffset_};
}

static std::string textOf(const RaceType& race, const IMonsterStateView& state) {
    std::string text;
    // The break goes before a line and not after it, so the text neither begins nor ends with one.
    const auto add = [&text](const std::string& line) { text += (text.empty() ? "" : "\n") + line; };
    for (const SkillBuffUnit& unit : state.Units()) add(MonsterDescTool::BuildBufText(race, unit));
    if (state.Shield()) add(MonsterDescTool::BuildShield(*state.Shield()));
    if (const std::string name = stateNameOf(state); !name.empty()) add(name);
    state.AppendDesc(text);
    return text;
}

void CombatantStateDetail::Set(const RaceType& race, const StateView& state) {
    measure();
    showIcon(*state, *image, *plusIcon);
    const TexturePath kind = ItemIconSettings::Instance().GetSpriteByBuffType(state->ItemSkillBuffType());
    smallImage->object()->setActive(bool(kind));
    if (kind) GUIHelper::setSprite(smallImage, kind);
    const std::string name = LocalStringMgr::getString(state->NameCategory(), state->NameKey());
    tmp_name->setText(name);
    tmp_name->color = state->IsGood() ? bufColor : debufColor;
    bufBg->setActive(state->IsGood());
    debufBg->setActive(!state->IsGood());
    msgHolder->setSize({msgHolder->size().x, textHeight(countLines(*state))});
    const std::string text = textOf(race, *state);
    // A state without any text of its own repeats its name in the body, so the card is not blank.
    tmp_text->setText(text.empty() ? name : text);
    // A negative KeepTime hides the label and ends here. Zero still shows it.
    tmp_time->object()->setActive(state->KeepTime() >= 0);
    if (state->KeepTime() < 0) return;
    const auto left = toInteger<uint32_t>(state->KeepTime());
    UITimeUpdater::SetRemainTimePlane(tmp_time, TimeUtil::GetCurrentUSec() + left, false, "!!!!!");
}

} // namespace game
