#pragma once

#include <cstdint>
#include <iterator>
#include <memory>
#include <vector>

namespace game {

class Entity;

// The entities of a world in the order of their uids:
//
//     for (Entity& entity : world.getEntities()) entity.onAreaPrepared();
//
// Entities may join and leave while one walks them. The walk goes on behind the uid it was at, so that none
// comes twice or is passed over, and one that joins behind it is still met.
class EntityList {
public:
    class iterator {
    public:
        explicit iterator(const EntityList& list) : list_(&list) { load(); }

        Entity& operator*() const { return *entity_; }
        Entity* operator->() const { return entity_; }
        iterator& operator++() {
            index_ = version_ == list_->version_ ? index_ + 1 : list_->findAbove(uid_);
            load();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return entity_ == nullptr; }

    private:
        void load() {
            version_ = list_->version_;
            const bool atEnd = index_ >= list_->entries_.size();
            uid_ = atEnd ? 0 : list_->entries_[index_].uid;
            entity_ = atEnd ? nullptr : list_->entries_[index_].entity.get();
        }

        const EntityList* list_;
        std::size_t index_ = 0;
        uint32_t version_ = 0;
        uint64_t uid_ = 0;
        Entity* entity_ = nullptr;
    };

    EntityList();
    ~EntityList();

    iterator begin() const { return iterator(*this); }
    std::default_sentinel_t end() const { return {}; }
    int32_t size() const { return static_cast<int32_t>(entries_.size()); }

    // Null for a uid that none has.
    Entity* find(uint64_t uid) const;
    // Under a uid that is free.
    void add(std::shared_ptr<Entity> entity);
    // Null when it is not in the list. What has left stays in memory until freeRemoved.
    std::shared_ptr<Entity> remove(const Entity& entity);
    void clear();
    void freeRemoved();

private:
    struct Entry {
        uint64_t uid;
        std::shared_ptr<Entity> entity;
    };

    // The index of the first entity whose uid is higher, or is at least as high.
    std::size_t findAbove(uint64_t uid) const;
    std::size_t findFrom(uint64_t uid) const;

    std::vector<Entry> entries_;
    std::vector<std::shared_ptr<Entity>> removed_;
    uint32_t version_ = 0; // grows when entities join or leave
};

} // namespace game
