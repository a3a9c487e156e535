/*
 * Lists the record types of a character and its account for a SerializerBinder, grouped by
 * subject. The function keeps no state and makes no choices. The types are passed as template
 * arguments, so a type added to a list needs its header among the includes above.
 */
#include "records/collections/CollectingSchema.h"
#include "records/collections/CollectionSchema.h"
#include "records/craft/CraftAvailableSchema.h"
#include "records/fieldguide/FieldGuideInfoSchema.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "records/quests/QuestSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/CharValuesSchema.h"
#include "records/team/OptionSchema.h"
#include "records/team/TeamTable.h"
#include "records/team/UserPointsSchema.h"
#include "records/team/UserSchema.h"
#include "records/team/items/ItemDestroyedSchema.h"
#include "records/team/items/ItemSkillBuffSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/items/WarehouseItemSchema.h"
#include "records/team/items/WarehouseMaterialSchema.h"
#include "records/team/pets/PetDestroyedSchema.h"
#include "records/team/pets/VehicleDestroyedSchema.h"
#include "records/team/skills/MasterySchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/team/skills/SkillSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindTeamRecords(SerializerBinder& binder) {
    binder.bind<TeamTable, UserSchema, UserPointsSchema, OptionSchema, CharValuesSchema>();
    // ItemSchema has no include of its own here: it comes in with ItemDestroyedSchema.h.
    binder.bind<ItemSchema, MaterialSchema, ItemSkillBuffSchema, ItemDestroyedSchema>();
    // Warehouse rows are separate types, so binding ItemSchema and MaterialSchema does not cover
    // them.
    binder.bind<WarehouseItemSchema, WarehouseMaterialSchema>();
    // Live and destroyed rows are different types too, and both kinds have to be named.
    binder.bind<PetSchema, PetDestroyedSchema, VehicleSchema, VehicleDestroyedSchema>();
    binder.bind<SkillSchema, MasterySchema, ShortcutSchema>();
    binder.bind<CollectionSchema, CollectingSchema, FieldGuideInfoSchema, CraftAvailableSchema>();
    binder.bind<QuestSchema, QuestScrollSchema, AchievementSchema, DailyMissionSchema>();
}

} // namespace game
