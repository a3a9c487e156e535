#pragma once

#include <string>

namespace game {

class INotifierWidget;
class TabMenu;

// What one tab of a TabMenuGroupWidget stands for.
class ITabData {
public:
    using TabType = TabMenu; // the class of its tabs

    virtual ~ITabData() = default;
    virtual std::string getText() const = 0;
    // Sets up the tab, and its badge when it has one.
    virtual void initNotifier(TabMenu& /*tab*/, INotifierWidget* /*notifier*/) {}
    // Whether another one of its class stands for the same: then it stays selected when the list is made
    // anew.
    virtual bool isSame(const ITabData& other) const { return this == &other; }
};

// For tabs of a class of their own.
template <class T>
class ITabDataOf : public ITabData {
public:
    using TabType = T;
};

} // namespace game
