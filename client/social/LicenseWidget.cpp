/*
 * Shows a character's profile card, or a notice in its place when there is none. Name and portrait
 * come from the avatar, the rest from the license, and a missing detail appears as a dash. Each
 * preference becomes a row of its own, which looks up its picture and name by id.
 */
#include "client/social/LicenseWidget.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "client/widgets/texts/SystemDescTool.h"
#include "core/text/Nationality.h"
#include "core/text/TextUtil.h"
#include "data/presentation/LicenseAttrTable.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(LicenseWidget, WidgetBase, notregistered,
         within(registered, portrait, tmp_name, tmp_uniqueId, tmp_age, tmp_area, rows<LicensePref>(prefGrid)))
AUTHORED(LicensePref, Component, icon, tmp_name)

constexpr const char* unknown = "-";

std::string LicenseWidget::buildAge(int32_t index) {
    // Each step covers five years: index 2 gives "11~15" and index 8 gives "41~45". The first
    // range and the last are open, and 0 or less means no answer.
    constexpr int32_t step = 5, last = 9;
    if (index <= 0) return unknown;
    if (index == 1) return "~10";
    if (index >= last) return "46~";
    return format("{0}~{1}", index * step + 1, (index + 1) * step);
}

void LicenseWidget::Set(const AvatarGuildSchema& avatar, std::shared_ptr<const LicenseInfo> license) {
    EngineHelper::setActive(notregistered, !license);
    // Below this line the license is not null. Without one, the hidden labels keep their old
    // content.
    if (!EngineHelper::setActive(registered, license != nullptr)) return;
    portrait->SetFullWithIconType(avatar.raceType, HeroPortraitWidget::IconType::Normal);
    tmp_name->setText(*avatar.teamName);
    tmp_uniqueId->setText(license->license.empty() ? unknown : *license->license);
    tmp_age->setText(buildAge(license->age));
    // Both parts are needed, as an address is looked up within its nation.
    const bool hasArea = license->nation >= 1 && !license->address.empty();
    const std::string nation = toLower(toText(Nationality{license->nation}));
    tmp_area->setText(hasArea ? SystemDescTool::GetAddress(nation, *license->address) : unknown);
    const std::vector<uint8_t> all = *license->prefs;
    // Only the first getPrefsCount() bytes are real entries. The count must not exceed the size of
    // the array.
    const std::vector<uint8_t> prefs(all.begin(), all.begin() + license->getPrefsCount());
    prefGrid->SetData<LicensePref>(prefs, [](uint8_t id, LicensePref& row) { row.Set(id); });
}

void LicensePref::Set(int32_t id) {
    const LicenseAttrData* const row = Data::LoadedTable<LicenseAttrTable>().Get(id);
    GUIHelper::setSprite(icon, row ? row->icon : TexturePath());
    // The name is set even when the table has no row for the id.
    tmp_name->setText(MonsterDescTool::BuildPrefName(id));
}

} // namespace game
