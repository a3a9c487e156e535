#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/inventory/icons/IIconComponent.h"
#include "client/inventory/icons/ItemGradeWidget.h"
#include "client/inventory/icons/ItemIconOptionSlotsWidget.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/drag/TestClick.h"
#include "client/ui/lists/IView.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/states/EnumTable.h"
#include "client/widgets/ExpiredAlertWidget.h"
#include "engine/ui/Label.h"

namespace game {

class IBelongItem;
class ItemData;
class ItemSchema;
class MaterialSchema;
class PetData;
class PetSchema;
class RewardItem;
class TeamUniqueElementSchemaBase;
class VehicleData;
class VehicleSchema;
enum class ApplyResult : int32_t;
enum class ItemType : int32_t;
enum class RewardType : int32_t;

// One thing that a player has or can get, as a tile: an item, a stack, a pet, a vehicle, points. Every list
// and window shows things with it; its template is Ui/Widgets/ItemIconWidget. A tap tells what the thing is,
// unless the window has a callback; so does a hold.
//
//     grid->SetData2<ItemIconWidget>(items, [this](const auto& item, ItemIconWidget& icon, bool force) {
//         icon.SetInventory(item, force);
//         icon.callback = [this](ItemIconWidget& tapped) { choose(tapped.ID()); };
//     });
//
// Whatever shows something else forgets all that was there before.
class ItemIconWidget : public UIPooledObject,
                       public IView<std::shared_ptr<ItemSchema>>,
                       public IIconComponent,
                       public IPointerDown {
public:
    GAME_NESTED_ENUM(State, Empty1, Empty2, Normal)
    GAME_NESTED_ENUM(AddIcon, None, Up, Down, Plus, Minus, Disabled, NeedLevelUp)

    // --- Its template: all but the first three may be absent ---
    UI::EnumTable state{EnumUtil<State>::table()};
    UI::EnumTable addIcon{EnumUtil<AddIcon>::table()};
    Ref<Image> icon;
    Ref<Image> bg;   // by the item's rank
    Ref<Image> edge; // by its grade
    Ref<Label> tmp_num, tmp_strengthen, tmp_tier, tmp_name;
    Ref<SceneObject> equipedMark, selected; // the window that knows it shows them
    Ref<SceneObject> locked;                // the character cannot wear it
    Ref<SceneObject> locked02;              // the player has locked it
    Ref<SceneObject> fixedOn, damaged, brekStone, unidentified;
    Ref<ExpiredAlertWidget> expiredAlert;
    Ref<DragHandler> dragHandler;
    Ref<ItemIconOptionSlotsWidget> optionSlots;
    int32_t itemSchemaTier = 7, itemSchemaStrengthen = 10; // an item shines from one of these on
    float shineWidth = 0.863f, shineSoftness = 0.788f, shineBrightness = 0.131f, shineGloss = 1;
    bool useImgTableIconForItemIcon = false; // that of the price, where there is one
    bool useNoBgPointIcon = false;

    // --- What a player has. None empties the place ---
    void Set(const std::shared_ptr<ItemSchema>& data, bool force) override; // nothing without a character
    void Set(const std::shared_ptr<IBelongItem>& belong); // also tells whether the character can wear it
    // With a number below 0 all of the stack. The same one again needs `force`.
    void Set(const std::shared_ptr<MaterialSchema>& mat, int32_t num, bool force);
    void Set(const std::shared_ptr<PetSchema>& pet);
    void Set(const std::shared_ptr<VehicleSchema>& vehicle);
    void Set(const std::shared_ptr<TeamUniqueElementSchemaBase>& schema,
             const std::pair<TexturePath, TexturePath>& picture);
    // As an item of the bag, beside what the character wears: better, worse, not for him. The same one again
    // needs `force`, so a list may call it at each refresh.
    void SetInventory(const std::shared_ptr<ItemSchema>& item, bool force);

    // --- What he can get ---
    void Set(ItemType type, int32_t num, bool withGrade); // empty for an unknown type
    void Set(ItemType type, bool withGrade);
    void Set(ItemType type, int32_t num) = delete; // either of them
    void Set(const PetData* petData);
    void Set(const VehicleData* vehicleData);
    void Set(const RewardItem& reward);
    void SetPoint(RewardType type, int64_t num) override;
    void SetItem(ItemType itemType, int32_t count, int32_t period) override;
    void SetPet(const std::string& petType, int32_t count, int32_t period) override;
    void SetVehicle(const std::string& vehicleType, int32_t count, int32_t period) override;

    // --- Material to choose from, by its item type ---
    void Set(int32_t type, int32_t num);
    void Set(int32_t type, int32_t num, bool isSelected); // a tap needs at least one
    void Set(int32_t type, int32_t num, int32_t maxnum);  // whether all of them are still there

    // --- Any picture ---
    void Set(const TexturePath& path, int32_t num);
    void SetWithVarient(const TexturePath& path, std::string_view varient, int32_t num);
    void SetCustom(ItemType type, const TexturePath& path); // it stands for that item
    void SetCustom(ItemType type, const std::pair<TexturePath, TexturePath>& picture);

    void Clear(State emptyType);
    // Keeps the picture. For an own one: ClearUI hides all that may be on it, too.
    void ClearData();
    void ClearUI();

    // --- More to show ---
    void SetEquipedMark(bool on);
    void SetSelected(bool on);
    void SetLocked(bool on);                 // by the player
    void SetApplyResult(ApplyResult result); // whether the character can wear it
    void SetStrengthen(int32_t strengthen);  // hidden for 0, as the tier
    void SetTier(int32_t tier);
    void SetStrengthen(bool visible, int32_t strengthen);
    void SetTier(bool visible, int32_t tier);
    void SetGrade(bool visible, GradeType gradeType);
    void SetOptionSlotNum(bool visible, OptionSlotNum slotNum);
    void ScaleGradeWidget(const Vector3& scale);
    void EnableItemIconShine();
    void DisableItemIconShine();
    // Of somebody else, whose things are his own affair: a hold says so.
    void SetNotAllowCheckStat();

    // --- What is shown: at most one of these is there ---
    const std::shared_ptr<ItemSchema>& item() const { return shown_.item; }
    const std::shared_ptr<MaterialSchema>& material() const { return shown_.material; }
    const std::shared_ptr<PetSchema>& pet() const { return shown_.pet; }
    const std::shared_ptr<VehicleSchema>& vehicle() const { return shown_.vehicle; }
    const std::shared_ptr<TeamUniqueElementSchemaBase>& commonSchema() const { return shown_.commonSchema; }
    std::shared_ptr<IBelongItem> GetBelong() const; // the item or the stack
    ItemType itemType() const { return shown_.itemType; }
    RewardType rewardType() const { return shown_.rewardType; }
    bool withGrade() const { return shown_.withGrade; }
    uint64_t ID() const; // of a stack its item type; 0 for none, as the owner
    uint64_t teamId() const;
    int32_t getOwnerLevel() const; // 0 when nobody knows him

    // --- Touch ---
    std::function<void(ItemIconWidget& tapped)> callback;
    bool clickable = true;

    class IHoldEventHandler {
    public:
        virtual ~IHoldEventHandler() = default;
        virtual void OnHold(ItemIconWidget& icon) = 0;
        virtual void OnRelease(ItemIconWidget& icon) = 0;
    };
    // A component or a std::shared_ptr; what a hold does from now on.
    void SetHoldEventHandler(ProviderSlot<IHoldEventHandler> handler) {
        holdEventHandler_ = std::move(handler);
    }
    void SetDisableHoldEvent(); // nothing
    // A hold takes the item's type along, out of the list, to a DropSlot.
    void SetDraggable(ScrollView* scrollRect, Rect* dragPivotRect);

    // --- For other images ---
    static void SetPoint(RewardType type, Ref<Image> img);
    static void UpdateBgImage(Image* bg, int32_t rank);
    static TexturePath GetPointIconByRewardType(RewardType type, bool isNoBg);
    static TexturePath GetSpriteByBuffType(int32_t etype);
    static TexturePath GetBgSprite(int32_t itemDataRank);

    // For SmartGrid::SetEmptySetter: places without data are empty icons.
    static const std::shared_ptr<SmartGrid::IEmptySetter> EmptySetter;

    void onCreate() override { setUp(); }
    void onDisable() override;
    void onPointerDown(PointerEvent&) override { pressed_ = key(); }
    COMPONENT

private:
    struct Shown {
        std::shared_ptr<ItemSchema> item;
        std::shared_ptr<MaterialSchema> material;
        std::shared_ptr<PetSchema> pet;
        std::shared_ptr<VehicleSchema> vehicle;
        std::shared_ptr<TeamUniqueElementSchemaBase> commonSchema;
        ItemType itemType{};
        RewardType rewardType{-1};
        bool withGrade = false;
    };
    struct Drawing;

    void setUp();
    void begin(); // what was there is forgotten
    void draw(const Drawing& how);
    void drawGrade(const Drawing& how);
    void drawItem(const ItemSchema& data);
    void drawStack(int32_t type, int32_t num, bool isFixed);
    void drawCompanion(const TexturePath& picture, GradeType grade, const std::string& name);
    void compareWithWorn(Drawing& how) const;
    void showCount(int64_t count, bool withComma = false);
    bool showsNothing() const;
    std::pair<uint64_t, ItemType> key() const { return {ID(), itemType()}; }

    void OnTab();
    void OnHold();
    void OnRelease();
    void cheat();

    Shown shown_;
    Ref<ItemGradeWidget> gradeWidget_; // on the edge
    ProviderSlot<IHoldEventHandler> holdEventHandler_;
    std::optional<std::pair<uint64_t, ItemType>> pressed_; // the key of what a press has met
    TestClick cheatClick_{3, 1};
    bool isSetUp_ = false;
    bool isInventoryLook_ = false;
    bool allowCheckStat_ = true;
    bool isOff_ = false; // there is none of the material that it shows
};

} // namespace game
