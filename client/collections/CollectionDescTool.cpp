/*
 * Names collections and shows which material one asks for, as an icon or as text. The collection's
 * source type picks the way: items are shown by their item type and then marked by SetLimit, while
 * pets and vehicles are looked up in their tables and go through showKind. SetIconTex and SetLimit
 * both depend on the same game parameter, read through checksExactType.
 */
#include "client/collections/CollectionDescTool.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

std::string CollectionDescTool::BuildName(int32_t id) {
    return textOf("collectionnames", id);
}
std::string CollectionDescTool::BuildTypeName(CollectionType type) {
    return textOf("collectiontypes", type);
}

static bool checksExactType() {
    return Data::LoadedTable<GameParameters>().collectionCheckExactItemType;
}

// Serves pets and vehicles alike: Schema is the record that the icon takes, and the row needs only
// an id and a grade.
template <class Schema>
static void showKind(ItemIconWidget& icon, const auto* row) {
    // An id that its table does not know empties the icon, so it does not keep what it showed
    // before.
    if (!row) return icon.Clear(ItemIconWidget::State::Empty1);
    icon.Set(std::make_shared<Schema>(0, 0, row->id));
    icon.SetGrade(false, row->grade);
}

void CollectionDescTool::SetIconTex(const CollectionData& data, const CollectionMaterial& mat,
                                    ItemIconWidget& icon) {
    switch (data.sourceType()) {
        case CollectionSourceType::Item:
            icon.Set(mat.getItemType(), checksExactType());
            // Only items get limits. Pets and vehicles show the grade of their own row.
            return SetLimit(icon, data);
        case CollectionSourceType::Pet:
            return showKind<PetSchema>(icon, Data::LoadedTable<PetTable>().Get(mat.matId.get()));
        case CollectionSourceType::Vehicle:
            return showKind<VehicleSchema>(icon, Data::LoadedTable<VehicleTable>().Get(mat.matId.get()));
        case CollectionSourceType::None:
            // Without a source the icon is left as it was.
            return;
    }
}

std::string CollectionDescTool::buildMaterialName(const CollectionData& data, const CollectionMaterial& mat) {
    switch (data.sourceType()) {
        case CollectionSourceType::Pet:
            return PetDescTool::buildName(mat.matId.get());
        case CollectionSourceType::Vehicle:
            return VehicleDescTool::buildName(mat.matId.get());
        // Item and None both end here.
        default:
            return ItemDescTool::BuildName(mat.getItemType(), true);
    }
}

void CollectionDescTool::SetLimit(ItemIconWidget& icon, const CollectionData& data) {
    // Each setter is told whether there is a limit, and then which: a limitTier of 3 passes true
    // and 3, one of 0 passes false and 0. Where the exact type is checked, the grade is left as
    // Set has made it.
    if (!checksExactType()) icon.SetGrade(data.limitGrade > GradeType::None, data.limitGrade);
    icon.SetTier(data.limitTier > 0, data.limitTier);
    icon.SetOptionSlotNum(data.limitSocket > OptionSlotNum{}, data.limitSocket);
    icon.SetStrengthen(data.limitStrengthen > 0, data.limitStrengthen);
}

} // namespace game
