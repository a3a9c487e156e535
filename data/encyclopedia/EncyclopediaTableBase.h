/*
 * Builds lists on first demand and keeps them until the table is loaded again. The public getters
 * lock the mutex and call the Build functions of the derived class, which usually pass a condition
 * to select.
 */
#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <utility>

#include "data/encyclopedia/IEncyclopediaTable.h"
#include "data/framework/DataTable.h"

namespace game {

// Keeps the lists that were asked for: sub-categories as the first caller got them, manager or not.
template <class Row, class Key>
class EncyclopediaTableBase : public DataTable<Row, Key>, public IEncyclopediaTable {
public:
    // The reference outlives later calls, as a map does not move its entries, but ends with
    // OnPostLoadData.
    const Entries& GetList(const std::string& subCategory, const std::string& subFilter) const override {
        const std::lock_guard guard(mutex_);
        const auto [entry, isNew] = cachedList_.try_emplace({subCategory, subFilter});
        // Runs with the mutex held, so BuildList must not call GetList or GetSubCategories of the
        // same table: the mutex is not recursive.
        if (isNew) entry->second = BuildList(subCategory, subFilter);
        return entry->second;
    }

    std::vector<std::string> GetSubCategories(bool isManager) const override {
        const std::lock_guard guard(mutex_);
        if (!subCategories_) subCategories_ = BuildSubCategories(isManager);
        return *subCategories_;
    }
    void OnPostLoadData(bool) override {
        // The lists point to rows of the earlier load, so they must be built anew.
        subCategories_.reset();
        cachedList_.clear();
    }

protected:
    virtual std::vector<std::string> BuildSubCategories(bool isManager) const = 0;
    virtual Entries BuildList(const std::string& subCategory, const std::string& subFilter) const = 0;

    // The rows that pass, in the table's order.
    template <class Check>
    Entries select(Check check) const {
        Entries entries;
        for (const Row* row : this->GetAll()) {
            if (check(*row)) entries.push_back(row);
        }
        return entries;
    }

private:
    mutable std::mutex mutex_;
    mutable std::optional<std::vector<std::string>> subCategories_;
    // By sub-category and sub-filter; an empty list is kept too and not built again.
    mutable std::map<std::pair<std::string, std::string>, Entries> cachedList_;
};

} // namespace game
