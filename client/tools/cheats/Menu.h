#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/lists/SmartGridItem.h"
#include "core/text/TextUtil.h"
#include "engine/ui/Label.h"

namespace game {

// A row of the lists from which game masters choose.
class Menu {
public:
    const std::string name;

    explicit Menu(std::string name) : name(std::move(name)) {}
    virtual ~Menu() = default;
    virtual void choose() = 0;
};

class MenuCommand : public Menu {
public:
    MenuCommand(std::string name, std::function<void()> callback)
        : Menu(std::move(name)), callback_(std::move(callback)) {}
    void choose() override { callback_(); }

private:
    const std::function<void()> callback_;
};

// A row that opens a list of its own.
class IMenuGroup : public Menu, public SmartGrid::IDataProvider {
public:
    using Menu::Menu;
    virtual void Enter() = 0;
    // Leaves only the rows with that text, in any letter case; all for an empty one.
    virtual void SetFilter(const std::string& filter) = 0;
    void choose() override { Enter(); }
};

// The groups that are open, one inside the other. A list may show their names.
class MenuStack : public SmartGrid::IDataProvider {
public:
    explicit MenuStack(std::function<void()> onChanged) : onChanged_(std::move(onChanged)) {}

    // Whichever group comes to the front shows all its rows.
    void Push(IMenuGroup& group);
    bool Pop(); // false for the first one, which stays
    IMenuGroup* cur() const { return stack_.empty() ? nullptr : stack_.back(); }
    void SetFilter(const std::string& filter);

    int32_t count() const override { return static_cast<int32_t>(stack_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

private:
    void changed();

    std::vector<IMenuGroup*> stack_;
    const std::function<void()> onChanged_;
};

// A group with rows of any kind. Those of a table are listed when it is first opened.
template <class Row>
class MenuRows : public IMenuGroup {
public:
    MenuRows(MenuStack& stack, std::string name) : IMenuGroup(std::move(name)), stack_(stack) {}
    MenuRows(MenuStack& stack, std::string name, std::vector<Row> rows)
        : IMenuGroup(std::move(name)),
          stack_(stack),
          rows_(std::move(rows)),
          filtered_(rows_),
          listed_(true) {}

    void Enter() override { stack_.Push(*this); }
    void SetFilter(const std::string& filter) override {
        if (!listed_) rows_ = list();
        listed_ = true;
        hasFilter_ = !filter.empty();
        filtered_.clear();
        for (const Row& row : rows_) {
            if (containsIgnoreCase(key(row), filter)) filtered_.push_back(row);
        }
    }

    int32_t count() const override { return static_cast<int32_t>(filtered_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool) override {
        SmartGridItem::Set(obj, idx, [this](int32_t row) { OnClick(row); });
        GUIHelper::setText(obj.getInTree<Label>(), labelAt(idx));
    }

protected:
    void append(Row row) { // under a filter it shows with the next one
        if (!hasFilter_) filtered_.push_back(row);
        rows_.push_back(std::move(row));
    }
    virtual std::vector<Row> list() const { return {}; }
    virtual std::string key(const Row& row) const = 0; // for the filter
    virtual std::string label(const Row& row) const { return key(row); }
    virtual void take(const Row& row) = 0; // it was tapped
    virtual std::string labelAt(int32_t idx) const { return label(filtered_[idx]); }
    virtual void OnClick(int32_t idx) {
        const Row row = filtered_[idx]; // the list may change meanwhile
        take(row);
    }

private:
    MenuStack& stack_;
    std::vector<Row> rows_, filtered_;
    bool listed_ = false, hasFilter_ = false;
};

// Groups and commands, as they are given.
class MenuGroup : public MenuRows<std::shared_ptr<Menu>> {
public:
    using Entry = std::shared_ptr<Menu>;

    MenuGroup(MenuStack& stack, std::string name, std::vector<Entry> items = {})
        : MenuRows(stack, std::move(name), std::move(items)) {}
    MenuGroup& Add(Entry entry) {
        append(std::move(entry));
        return *this;
    }

protected:
    std::string key(const Entry& row) const override { return row->name; }
    void take(const Entry& row) override { row->choose(); }
};

} // namespace game
