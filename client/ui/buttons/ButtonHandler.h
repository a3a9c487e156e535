#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "client/ui/toasts/ToastKey.h"
#include "core/values/Color.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"
#include "data/store/StoreMenuCategory.h"
#include "engine/ui/Button.h"

namespace game {

class StoreData;
class StorePriceInfo;
enum class ContentType : int32_t;

// What a click on a control does: checkers may refuse it, then the actions run. It also colours what the
// control shows, darker while it is pressed or would refuse. GUIHelper::AddButtonHandler puts it on a button.
//
//     GUIHelper::AddButtonHandler(Btn_Buy, [this] { buy(); });
//     GUIHelper::SetInteractable(Btn_Buy, ButtonHandler::Checker(RewardType::Gold, price,
//                                                                ButtonHandler::OnGoToShop_Gold));
//
// For the pressed look its template sends the pointer's messages: PointerMessages with
// "downMessage onPointerDown" and "exitMessage onPointerExit".
class ButtonHandler : public Component {
public:
    static constexpr float disableC = 0.5f; // how bright a control is that refuses
    static constexpr float pressedC = 0.85f;

    // A click was handled: for tools and tests.
    static Event<SceneObject&, bool /*disabled*/> OnButtonClick;

    // --- What a click does, in this order ---
    void Add(std::function<void()> action) { actions_.push_back(std::move(action)); }
    void Add(std::function<void(SceneObject&)> action) { actions2_.push_back(std::move(action)); }
    void removeActions();

    // --- Whether it may ---
    class IChecker {
    public:
        virtual ~IChecker() = default;
        virtual bool Check() = 0;
        virtual void OnFailed() = 0; // tells the player why not
    };
    using Checkers = std::vector<std::shared_ptr<IChecker>>;
    class Checker;
    class ContentLockChecker;

    void setEnable() { setDisable(Checkers()); }
    // These take the place of earlier ones. A click asks them in order, up to the first one that refuses.
    void setDisable(Checkers checkers);
    template <std::derived_from<IChecker>... Each>
    void setDisable(Each... each) {
        setDisable(Checkers{std::make_shared<Each>(std::move(each))...});
    }
    bool interactable() const; // asks them all

    // --- Its look ---
    void setPressed(bool pressed);
    void SetAutoRefreshGraphics(bool val) { isAutoRefreshGraphics_ = val; } // false: never colours again
    // Each graphic is coloured from the colour in which it was first seen.
    void RefreshGraphics();

    // --- Offers to go to the store, for a checker that refuses: whether there was one ---
    static bool OnGoToShop(const std::string& msgKey, StoreMenuCategory menuCategory);
    static bool OnGoToShop_Crystal() { return OnGoToShop("gotoshop_crystal", StoreMenuCategory::Crystal); }
    static bool OnGoToShop_Gold();
    static bool OnGoToShop_Package() { return OnGoToShop_Material(StoreMenuCategory::Package); }
    static bool OnGoToShop_Topaz() { return OnGoToShop("gotoshop_topaz", StoreMenuCategory::Topaz); }
    static bool OnGoToShop_Consumption(int32_t msgKeyNum, StoreMenuCategory menuCategory);
    static bool OnGoToShop_Material(StoreMenuCategory menuCategory) {
        return OnGoToShop("gotoshop_material", menuCategory);
    }
    static bool OnGoToShop_Material(ItemType itemType);
    static bool OnGoToShop_Point(const std::string& msgKey, RewardType type); // topaz is sold for gold
    static bool OnGoToShop(RewardType type);
    static bool OnGoToShop(const StorePriceInfo& priceInfo);
    static bool OnExpandInventory();
    // These do not ask. The entry may be null where there is a menu.
    static bool OnGoToShop(const std::string& storeId);
    static bool DoGoToShop(StoreMenuCategory menuCategory, const StoreData* storeData);

    void onClick();
    // A click on the button runs onClick, however often this is called.
    void listenTo(Button& button);
    void onMessage(std::string_view name, const std::any& argument) override;
    COMPONENT

private:
    struct Original {
        Ref<Graphic> graphic;
        Color color;
    };
    Color originalColor(Graphic& graphic);

    std::vector<std::function<void()>> actions_;
    std::vector<std::function<void(SceneObject&)>> actions2_;
    Checkers checkers_;
    std::vector<Original> originalColors_;
    std::weak_ptr<EventHandlers> listening_;
    bool btnPressed_ = false;
    bool isAutoRefreshGraphics_ = true;
};

// Whether the player has what a control asks for, at the time when this is made: make new ones whenever that
// changes. On a refusal the way to the store comes first, then the toast; each may be absent.
class ButtonHandler::Checker : public IChecker {
public:
    using GoToShop = std::function<bool()>; // whether it has dealt with the refusal

    bool val;
    ToastKey disableToast;
    GoToShop onGoToShop;

    explicit Checker(bool val, ToastKey toast = {}, GoToShop onGoToShop = {});
    // So many items. With a toast of its own, an item of type None is asked for too.
    Checker(ItemType itemType, int32_t reqNum, GoToShop onGoToShop = {});
    Checker(ItemType itemType, int32_t reqNum, ToastKey toast, GoToShop onGoToShop = {});
    // So many items of these types together. False for no types.
    Checker(const std::vector<ItemType>& itemTypes, int32_t reqNum, GoToShop onGoToShop = {});
    Checker(RewardType pointType, int64_t reqVal, GoToShop onGoToShop = {});
    Checker(RewardType pointType, int64_t reqVal, ToastKey toast, GoToShop onGoToShop = {});
    // So many times the price.
    Checker(const StorePriceInfo& priceInfo, int32_t amount);
    Checker(const StorePriceInfo& priceInfo, int32_t amount, ToastKey toast, GoToShop onGoToShop = {});
    // Whether the entry can still be bought under its limit. False for none.
    explicit Checker(const StoreData* storeData);

    bool Check() override { return val; }
    void OnFailed() override;
};

// Whether a content is open, asked anew each time.
class ButtonHandler::ContentLockChecker : public IChecker {
public:
    ContentType contentType;

    explicit ContentLockChecker(ContentType contentType) : contentType(contentType) {}
    bool Check() override;
    void OnFailed() override;
};

} // namespace game
