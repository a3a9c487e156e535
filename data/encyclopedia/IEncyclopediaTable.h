#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

class EncyclopediaItem;

// An entry of the encyclopedia.
class IEncyclopediaData {
public:
    // The items inside it; null when it shows none.
    virtual const std::vector<EncyclopediaItem>* GetItems() const { return nullptr; }

protected:
    IEncyclopediaData() = default;
    IEncyclopediaData(const IEncyclopediaData&) = default;
    IEncyclopediaData& operator=(const IEncyclopediaData&) = default;
    virtual ~IEncyclopediaData() = default;
};

// One of the encyclopedia's books as its window shows it. All threads may ask.
class IEncyclopediaTable {
public:
    using Entries = std::vector<const IEncyclopediaData*>;

    // For a manager's account also those that are hidden from players. They are kept as the first caller got
    // them, until the table is loaded anew.
    virtual std::vector<std::string> GetSubCategories(bool isManager) const = 0;
    // Parts of a category; none for books that have no such parts.
    virtual std::vector<std::string> GetSubFilters(std::string_view /*subCategory*/) const { return {}; }
    // An empty filter stands for the whole category. The list stays until the tables are loaded anew.
    virtual const Entries& GetList(const std::string& subCategory, const std::string& subFilter) const = 0;

protected:
    ~IEncyclopediaTable() = default;
};

} // namespace game
