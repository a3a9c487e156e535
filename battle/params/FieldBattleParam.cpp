/*
 * A field counts as having channels unless its table row is found and sets pkMode, so a missing
 * table or row gives true.
 */
#include "battle/params/FieldBattleParam.h"

#include "data/field/FieldTable.h"
#include "data/framework/Data.h"

namespace game {

bool FieldBattleParam::UseChannel() const {
    const FieldTable* const fields = Data::GetTable<FieldTable>();
    const FieldData* const field = fields ? fields->Get(fieldId) : nullptr;
    return !field || !field->pkMode;
}

} // namespace game
