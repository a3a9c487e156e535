/*
 * Checks how a monster's group, class and skills become a list of attributes, and how the widget
 * turns that list into lines. Shaman fills the registered tables with the data of one monster, and
 * GetAttributes is given only the character and finds the rest there. The list starts with the
 * group, then the class, then what the skills do. The tests add picture rows or change the class
 * between calls, and the next call has to reflect it.
 */
#include "client/ui/display/MonsterAttributeDetailWidget.h"

#include "client/assets/text/LocalStringMgr.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/characters/ChrData.h"
#include "data/presentation/ImgTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// A shaman with two skills of fire, of which the second also burns, stuns and heals.
class Shaman {
public:
    TestEngine engine;
    const TestTexts texts;
    TestRegistry registry;
    // Members are built in the order of their declaration, so registry has to stand before the
    // table it hands out.
    ImgTable& images = registry.addTable<ImgTable>();
    ChrData chr;

    Shaman() {
        chr.id = RaceType("Shaman");
        chr.raceGroupType = MonsterRaceGroupType::Animal;
        chr.classType = BaseAbilityClassType::Healer;
        auto abilities = std::make_unique<BaseAbilityData>();
        abilities->classType = chr.classType;
        abilities->icon_S = TexturePath("classes/healer.png");
        registry.addTable<BaseAbilityTable>().Add(std::move(abilities));

        // Both skills use the same fire operation, so its damage occurs twice in the data but may
        // be told only once.
        const auto fire = std::make_shared<SkillOperation>(), aid = std::make_shared<SkillOperation>();
        fire->damageOp.edit().attrType = AttributeType::Fire;
        aid->healOp.edit().amount = Amount::Point(10);
        aid->abnormalStateOp.edit().abnormalStateType2 = MonsterStateType::Stun;
        aid->dotOp.edit().attrType = AttributeType::Fire;
        auto& skills = registry.addTable<SkillTable>();
        addSkill(skills, 0)->oper0 = fire;
        SkillData* second = addSkill(skills, 1);
        second->oper0 = aid;
        second->operSelf = fire;
        // Comes after both skills have their operations, so that whatever the table does after
        // loading sees complete rows.
        skills.OnPostLoadData(true);
    }

    SkillData* addSkill(SkillTable& skills, int32_t type) {
        auto skill = std::make_unique<SkillData>();
        // Taken before the move, which leaves skill empty and the table as the owner. The
        // constructor fills in the operations through this pointer afterwards.
        SkillData* added = skill.get();
        skill->raceType = chr.id;
        skill->skillType = type;
        skills.Add(std::move(skill));
        return added;
    }
    std::vector<std::string> attributes() const {
        std::vector<std::string> texts;
        for (const auto& each : MonsterAttibuteUtil::GetAttributes(chr)) texts.push_back(each.str);
        return texts;
    }
};

TEST(MonsterAttibuteUtil, TellsEachThingOnce) {
    Shaman shaman;
    // This is not the order in which the constructor fills the second skill: healing is set first
    // there and told last here.
    const std::vector<std::string> effects{"Fire damage", "Fire damage over time", "Causes stun", "Heals"};
    std::vector<std::string> all{"Healer"};
    all.insert(all.end(), effects.begin(), effects.end());
    EXPECT_EQ(shaman.attributes(), all); // the group has no picture

    addRow(shaman.images, "raceGroupName_Animal").img = TexturePath("groups/animal.png");
    all.insert(all.begin(), "Animal");
    EXPECT_EQ(shaman.attributes(), all);

    shaman.chr.classType = BaseAbilityClassType::Archer; // it has neither picture nor row
    // Index 1 is "Healer", just behind the group. A class without picture and row is left out and
    // leaves no empty entry.
    all.erase(all.begin() + 1);
    EXPECT_EQ(shaman.attributes(), all);
}

TEST(MonsterAttibuteUtil, PrefersTheClassPictureOfItsOwn) {
    Shaman shaman;
    // The group has no picture, so the class is at index 0. Its picture comes from icon_S in the
    // ability table until the images have a row classType_Healer, which then wins.
    EXPECT_EQ(MonsterAttibuteUtil::GetAttributes(shaman.chr)[0].tex, TexturePath("classes/healer.png"));
    addRow(shaman.images, "classType_Healer").img = TexturePath("own.png");
    const auto attributes = MonsterAttibuteUtil::GetAttributes(shaman.chr);
    EXPECT_EQ(attributes[0].tex, TexturePath("own.png"));
    EXPECT_TRUE(attributes[0].alignImage);
    EXPECT_FALSE(attributes[1].alignImage);
}

TEST(MonsterAttributeDetailWidget, HasALineForEach) {
    Shaman shaman;
    auto* widget =
        Templates::make<MonsterAttributeDetailWidget>("MonsterAttributeDetailWidget", shaman.engine.canvas());
    widget->Set(shaman.chr);
    const auto lines = widget->grid->object()->allInTree<MonsterAttributeDetailElem>();
    ASSERT_GT(lines.size(), 2U);
    EXPECT_EQ(lines[1]->label->text, "Fire damage");
}

} // namespace
} // namespace game
