#pragma once

#include "client/tools/cheats/Menu.h"

namespace game {

// All that the console's menu offers. It throws when a table is missing.
class CheatTree {
public:
    MenuStack stack;
    std::shared_ptr<MenuGroup> main;

    explicit CheatTree(std::function<void()> onChanged);

private:
    using Entry = MenuGroup::Entry;
    using Entries = std::vector<Entry>;

    Entry group(std::string name, Entries items) {
        return std::make_shared<MenuGroup>(stack, std::move(name), std::move(items));
    }
    Entry systems();
    Entry cheats();
    Entry jobLevels();
    Entry points();
    Entry items();
    Entry tests();
    Entry server();
    Entry spawns();
    Entry tower();
    Entry locks();
    Entry lockTypes();
    Entry tutorials();
    Entry purchases();
};

} // namespace game
