#pragma once

#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/abilities/BaseAbilityValues.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/IData.h"

namespace game {

// How the base abilities of one class grow with the level: a row of BaseAbilityTable.
class BaseAbilityData : public CSVTableDataMultiLine, public IData<BaseAbilityClassType> {
public:
    BaseAbilityClassType classType = BaseAbilityClassType::None;
    TexturePath icon_L;
    TexturePath icon_S;
    std::vector<Maybe<BaseAbilityValues>> levelTable; // by level; absent where the table has none

    BaseAbilityClassType GetId() const override { return classType; }
    void SetId(BaseAbilityClassType value) override { classType = value; }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
