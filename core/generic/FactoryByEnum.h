#pragma once

#include "core/containers/Dictionary.h"
#include "core/generic/InstanceCreator.h"

namespace game {

// Makes objects of the classes that derive from a base, by the key that each class names itself: a command's
// number, a message's type text.
//
//     using CmdFactory = FactoryByEnum<int32_t, Cmd>;
//     CmdFactory::registerAll<MoveCmd, UseSkillCmd>([](const Cmd& cmd) { return cmd.type(); });
//     std::unique_ptr<Cmd> cmd = CmdFactory::create(type);
//
// Register once, before the first create; from then on all threads may create.
template <class EnumType, class BaseType>
class FactoryByEnum {
public:
    using Creator = typename InstanceCreator<BaseType>::Creator;

    // Makes one object of each class to ask it for its key.
    template <class... Types, class GetKey>
    static void registerAll(GetKey&& getKey) {
        (registerType(makeCreator<Types>(), getKey), ...);
    }

    // Throws ArgumentException for a key that is already there.
    static void registerKey(EnumType key, Creator creator) {
        creatorTable().add(std::move(key), std::move(creator));
    }

    template <class Type>
    static Creator makeCreator() {
        return InstanceCreator<BaseType>::template CreateCtor<Type>();
    }

    // A new object, or null for an unknown key.
    template <class Key>
    static std::unique_ptr<BaseType> create(const Key& key) {
        const Creator* creator = creatorTable().find(key);
        return creator ? (*creator)() : nullptr;
    }

private:
    template <class GetKey>
    static void registerType(Creator creator, GetKey& getKey) {
        EnumType key = getKey(*creator());
        registerKey(std::move(key), std::move(creator));
    }

    static Dictionary<EnumType, Creator>& creatorTable() {
        static Dictionary<EnumType, Creator> table;
        return table;
    }
};

} // namespace game
