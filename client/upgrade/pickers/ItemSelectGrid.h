#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ItemSchema;
class MaterialSchema;
class TeamUniqueElementSchemaBase;

// Lets the player choose several of his things, which are used up or changed together. The window around it
// says what there is, and may refuse:
//
//     class MeltWindow : public WidgetWindow, public ItemSelectGrid::Handler<ItemSchema> { ... };
//
//     selectGrid->Init<ItemSchema>(this); // also several kinds: <ItemSchema, MaterialSchema>
//     selectGrid->Show(true);
//
// A tap chooses a thing or releases it. In DoInvalidate the window refreshes the grid, too.
class ItemSelectGrid : public WidgetBase {
public:
    // For ItemSchema, PetSchema, VehicleSchema or MaterialSchema.
    template <class T>
    class Handler {
    public:
        virtual ~Handler() = default;
        // Fills the list, which is empty, in the order in which it is shown. Asked at each refresh.
        virtual void RefreshItems(std::vector<std::shared_ptr<T>>& items) = 0;
        // The player has chosen or released something.
        virtual void onChanged() = 0;
        // --- A window for several kinds that needs one of these has it for each of them ---
        // What a tap on it needs. One that fails darkens it.
        virtual ButtonHandler::Checkers GetCheckers(const T& /*entry*/) { return {}; }
        // Whether it may join what is chosen. Not asked where the player says how many of a stack.
        virtual bool CheckToAdd(const T& /*entry*/) { return true; }
        // How many of a stack may join, of so many that are left. Where it is one he is not asked.
        virtual int32_t CountToAdd(const T& /*stack*/, int32_t left) { return left; }
    };

    Ref<SmartGrid> listGrid;
    Ref<SmartGrid> selectedGrid; // shows only what is chosen; may be absent

    // Nothing is chosen then. The handler is a component, for each of the kinds.
    template <class... Kinds, class Owner>
    void Init(Owner* handler) {
        Init({supplierOf<Kinds>(handler)...});
    }

    // --- What is chosen, in the order of the kinds and then as it was chosen ---
    int32_t GetSelectedCount() const; // several of a stack are one
    bool isSelected(uint64_t id) const;
    std::vector<uint64_t> GetSelectedItemIds() const; // without materials
    // The same as items. Throws for pets and vehicles.
    std::vector<std::shared_ptr<ItemSchema>> GetSelectedItems() const;
    // Of materials new stacks with the chosen number.
    struct Selected {
        std::vector<std::shared_ptr<TeamUniqueElementSchemaBase>> things;
        std::vector<std::shared_ptr<MaterialSchema>> materials;
    };
    Selected GetSelectedIdsAndMats() const;
    // All that can be chosen from, without materials.
    std::vector<std::shared_ptr<TeamUniqueElementSchemaBase>> GetSelectableItems() const;

    // --- To choose for the player. The handler does not hear of it ---
    // From the first things of the list, as many as may be chosen in all; refused ones are not made up for.
    void SetDefaultSelect(int32_t maxCount);
    void ClearSelected();
    // Those that the list has, without asking. Materials stay as they are.
    void AddSelecteds(const std::vector<uint64_t>& ids);
    void AddSelected(uint64_t id) { AddSelecteds({id}); }
    void RemoveSelecteds(const std::vector<uint64_t>& ids);
    void RemoveSelected(uint64_t id) { RemoveSelecteds({id}); }
    // Chooses so many of each stack in the list, or all of it: 0 for none.
    void SetSelectedCount(int32_t count);

    SceneObject* GetFirst() const { return listGrid->getFirst(); } // none in an empty list
    // What is chosen fades away, where there is a second grid.
    void SetStartImprinting(float seconds);

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    // The same, but what the list has no more is released, and of a stack what is gone. For windows: their
    // player's things may be sold, worn or used up meanwhile.
    void InvalidateAndRelease();
    COMPONENT

private:
    class IListSupplier;
    template <class T>
    class ListOf;
    template <class T>
    class ListSupplier;
    class ListSupplierMaterial;
    using Suppliers = std::vector<std::shared_ptr<IListSupplier>>;

    template <class T>
    static std::shared_ptr<IListSupplier> supplierOf(Handler<T>* handler);
    void Init(Suppliers suppliers);
    void draw();
    void showCell(SceneObject& cell, int32_t place, bool chosen);
    void clearTween();

    Suppliers suppliers_;
    std::vector<Ref<SceneObject>> tweenObjs_;
};

} // namespace game
