/*
 * Writes the names and descriptions of skills, with live numbers in the places that a text marks
 * by braces. A description is fetched by skill id and scanned for "{...}"; each such key is looked
 * up as a SkillValue, read from the skill and an ability context, and put back in colour. Callers
 * with only a MonsterInfo get a context that is borrowed for the call and released afterwards. The
 * level texts take another path, through the setters stored for one level of the skill.
 */
#include "client/texts/SkillDescTool.h"

#include <cmath>

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "client/assets/text/WithComma.h"
#include "client/texts/SkillValues.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "data/skills/SkillData.h"
#include "data/skills/levels/SkillLevelValueSetters.h"
#include "data/skills/levels/SkillLevelValueTable.h"

namespace game {

constexpr Color ofValues{0.8f, 0.4f, 0};
constexpr Color ofErrors{1, 0, 0};

std::string SkillDescTool::buildName(const SkillData& data) {
    return buildName(data.raceType, data.skillType);
}
std::string SkillDescTool::buildName(const RaceType& raceType, int32_t skillType) {
    return textOf("skillnames", SkillData::MakeId(raceType, skillType));
}

// --- Descriptions ---

std::string SkillDescTool::buildDesc(const std::shared_ptr<MonsterInfo>& monsterInfo, const SkillData& data) {
    return skillDataFmtString(monsterInfo, data, textOf("skilldescs", data.GetId()));
}
std::string SkillDescTool::buildDesc(const MonsterAbilityContext& context, const SkillData& data) {
    return skillDataFmtString(context, data, textOf("skilldescs", data.GetId()));
}

std::string SkillDescTool::skillDataFmtString(const std::shared_ptr<MonsterInfo>& monsterInfo,
                                              const SkillData& skillData, std::string_view fmt) {
    // Gives the context back when the scope is left, also when formatting throws. The returned
    // text is built before the destructor runs, so the context stays usable throughout.
    const struct Held {
        std::shared_ptr<MonsterAbilityContext> abilities;
        ~Held() { MonsterAbilityContextFactory::Release(abilities); }
    } owner{MonsterAbilityContextFactory::Alloc(monsterInfo)};
    return skillDataFmtString(*owner.abilities, skillData, fmt);
}

std::string SkillDescTool::skillDataFmtString(const MonsterAbilityContext& context,
                                              const SkillData& skillData, std::string_view fmt) {
    std::string text;
    std::size_t done = 0;
    // Everything before `done` has already been handled. Each pass copies the plain text up to the
    // next brace, then the value, and moves `done` behind the closing brace.
    for (std::size_t open; (open = fmt.find('{', done)) != std::string_view::npos;) {
        const std::size_t close = fmt.find('}', open);
        // An open brace without its partner discards what was built so far and returns the whole
        // format with the position, counted in UTF-16 units and not in bytes.
        if (close == std::string_view::npos)
            return format("[mismatch braket pos:{0}] {1}", utf16Length(fmt.substr(0, open)), fmt);
        text += fmt.substr(done, open - done);
        // The key keeps its braces, so SkillValue::find is asked for a name such as "{x}", not
        // "x".
        text += getValueFromSkillData(context, skillData, fmt.substr(open, close + 1 - open));
        done = close + 1;
    }
    return text.append(fmt.substr(done));
}

// Takes the mark for that many decimals out of a name.
static int32_t takePlaces(std::string& name) {
    // "{x(2)}" becomes "{x}" and returns 2; without a mark the name stays and 0 is returned. The
    // mark has to go before the lookup, which knows nothing of the places asked for.
    for (const int32_t places : {1, 2}) {
        const std::string mark = places == 1 ? "(1)" : "(2)";
        if (name.find(mark) == std::string::npos) continue;
        name = replaceAll(name, mark, "");
        return places;
    }
    return 0;
}

std::string SkillDescTool::getValueFromSkillData(const MonsterAbilityContext& context, const SkillData& data,
                                                 std::string_view key) {
    std::string name(key);
    const int32_t asked = takePlaces(name);
    const SkillValue* const value = SkillValue::find(name);
    // An unknown key is put into the text as it stands, braces included but without its mark for
    // decimals.
    if (!value) return name;
    try {
        const auto [number, attribute] = value->read(data, context);
        // The places asked for in the text count only where the value leaves them open; otherwise
        // its own setting wins.
        const int32_t places = value->places == SkillValue::AsAsked ? asked : value->places;
        // Percentages return here, so an attribute icon is put only before plain numbers.
        if (value->percent) return coloredPercent(ofValues, number, places);
        const std::string icon = attribute == AttributeType::NoDamage ? "" : getAttrIcon(attribute);
        return icon + colored(ofValues, number, places);
    } catch (const Exception& e) {
        // A value that fails to be read becomes a red note with skill id, key and reason, and the
        // rest of the description is still built.
        return coloredString(ofErrors, format("{0}#{1}_{2}#", data.GetId(), name, e.what()));
    }
}

// --- What a level changes ---

std::string SkillDescTool::buildLevelEffect(const SkillData& skill, int32_t lv) {
    const auto* const table = Data::GetTable<SkillLevelValueTable>();
    const SkillLevelValueData* const row = table ? table->getValue(skill.raceType, skill.skillType) : nullptr;
    // Levels count from 1 and the list from 0, so level 1 reads entry 0 and the last valid level
    // equals the size. The range is tested before the entry is touched, and a level may have an
    // empty entry.
    if (!row || lv < 1 || lv > std::ssize(row->settersByLevel) || !row->settersByLevel[lv - 1]) return "";
    std::string text;
    row->settersByLevel[lv - 1]->Foreach([&text](const SetterBase* setter) { Append(text, setter); });
    return text;
}
std::string SkillDescTool::doBuildLevelValue(const SetterBase& setter) {
    return textOf("skilllevelvalues", setter.key);
}
void SkillDescTool::Append(std::string& builder, const SetterBase* setter) {
    if (setter) builder += doBuildLevelValue(*setter);
}

// --- In colour ---

static std::string fixed(float number, int32_t places) {
    // The places asked for, at most 5, apply only when showsFraction accepts the number; otherwise
    // it is written without decimals.
    return GUIHelper::buildFloat(number, showsFraction(number) ? std::min(places, 5) : 0);
}

std::string SkillDescTool::colored(const Color& color, float val, int32_t places) {
    // The sign is dropped, so -30 reads as 30 and the text around it has to say which way the
    // change goes.
    return coloredString(color, fixed(std::fabs(val), places));
}
std::string SkillDescTool::coloredPercent(const Color& color, float val, int32_t places) {
    const float percent = std::fabs(val) * 100;
    // Rounds to two decimals before the number is written: a percentage of 12.125 becomes 1212.5,
    // goes to the even 1212 in the default rounding mode, and ends as 12.12.
    const auto rounded = static_cast<float>(std::nearbyint(double{percent} * 100) / 100); // halves to even
    return coloredString(
        color, GUIHelper::buildFloat(rounded, showsFraction(percent) ? std::min(places, 5) : 0) + "%");
}
std::string SkillDescTool::coloredString(const Color& color, std::string_view val) {
    std::string text = "<color=#";
    for (const float part : {color.r, color.g, color.b}) {
        // Rounds instead of cutting, so a product just below a whole number does not lose a step.
        // The 0.8, 0.4 and 0 of ofValues give 204, 102 and 0, hence "CC6600".
        const auto byte = static_cast<uint32_t>(std::lround(part * 255));
        // The high digit is also taken modulo 16, which keeps the index inside the sixteen digits
        // for a channel above 1.
        text += "0123456789ABCDEF"[byte / 16 % 16];
        text += "0123456789ABCDEF"[byte % 16];
    }
    return text.append(">").append(val).append("</color>");
}

std::string SkillDescTool::getAttrIcon(AttributeType attrType) {
    return LocalStringMgr::getString("attricon", toText(attrType), true);
}

} // namespace game
