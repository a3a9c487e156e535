/*
 * Announces the map that a field belongs to, or the start and end of a dungeon area. Only the
 * field notice is held back when nothing is new, by a lastMap that all instances share.
 */
#include "client/hud/popups/news/EnterFieldPopUp.h"

#include "client/texts/FieldDescTool.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EnterFieldPopUp, TimedPopUp, tmp_fieldName)

void EnterFieldPopUp::Show(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    // Fields without data share one placeholder name, so two of them in a row are announced once.
    const std::string map = field ? std::string(field->map) : "<null>";
    if (map == lastMap) return;
    lastMap = map;
    show(FieldDescTool::buildFieldName(fieldId));
}
void EnterFieldPopUp::ShowDungeonAreaEnter(int32_t area) {
    show(FieldDescTool::buildDungeonAreaEnter(area));
}
void EnterFieldPopUp::ShowDungeonAreaClear(int32_t area) {
    show(FieldDescTool::buildDungeonAreaClear(area));
}
void EnterFieldPopUp::show(std::string name) {
    tmp_fieldName->setText(std::move(name));
    ShowForAWhile();
}

} // namespace game
