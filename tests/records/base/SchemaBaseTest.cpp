/*
 * Checks the base classes of database rows: which keys they sync, in what order, and which
 * conditions they build to find rows. Row completes a base with one field of its own, and FieldLog
 * turns the fields it visits into text that can be compared. The conditions keep their values
 * apart from the SQL, so both the text and the bound values are checked. The last test covers
 * conditions that are composed from columns.
 */
#include <gtest/gtest.h>

#include "core/text/Format.h"
#include "records/base/GuildCombinedElementSchemaBase.h"
#include "records/base/GuildComponentSchemaBase.h"
#include "records/base/GuildUniqueElementSchemaBase.h"
#include "records/base/RowCondition.h"
#include "records/base/SchemaBase.h"
#include "records/base/TeamCombinedElementSchemaBase.h"
#include "records/base/TeamComponentSchemaBase.h"
#include "records/base/TeamUniqueElementSchemaBase.h"
#include "sync/FieldObserver.h"

namespace game {
namespace {

// The fields that a record visits, in their order: "teamId~5 level=1", with ~ for a team id.
class FieldLog final : public FieldObserver<FieldLog> {
public:
    std::string text;

    template <class T>
    void transfer(const char* key, const T& value) {
        // Fields of other kinds are left out of the text, and toText need not compile for them.
        if constexpr (PlainField<T>) add(key, "=", toText(value));
    }
    // Team ids arrive through this call and not through transfer, so the sign ~ shows which way a
    // key took.
    void syncteamid(const char* key, uint64_t& value) override { add(key, "~", toText(value)); }

private:
    void add(const char* key, const char* sign, const std::string& value) {
        text += (text.empty() ? "" : " ") + (key + (sign + value));
    }
};

// Inheriting the constructors lets one template stand for bases with different keys.
template <class Base>
class Row : public Base {
public:
    using Base::Base;

private:
    void doSync(ISynchronizer& s) override {
        // A fixed value makes it visible where the row's own fields begin: they must follow the
        // keys.
        int32_t own = 9;
        s.sync("own", own);
    }
};

// The keys go to the constructor in the order given, which is not always the order in which they
// are synced.
template <class Base, class... Keys>
std::string fieldsOf(const Keys&... keys) {
    FieldLog log;
    Row<Base>(keys...).sync(log);
    return log.text;
}

TEST(SchemaBase, KeysTravelBeforeTheRowsOwnFields) {
    EXPECT_EQ(fieldsOf<SchemaBase>(), "Id=0 own=9");
    EXPECT_EQ(fieldsOf<TeamComponentSchemaBase>(5u), "teamId~5 own=9");
    EXPECT_EQ(fieldsOf<TeamUniqueElementSchemaBase>(3u, 5u), "Id=3 teamId~5 own=9");
    EXPECT_EQ(fieldsOf<TeamCombinedElementSchemaBase>(5u, -4), "teamId~5 subId=-4 own=9");
    EXPECT_EQ(fieldsOf<TeamCombinedElementSchemaBase_String>(5u, "a"), "teamId~5 subId=a own=9");
    // 1 << 40 does not fit into 32 bits, so a narrowed subId would show here.
    EXPECT_EQ(fieldsOf<TeamCombinedElementSchemaBase_ULong>(5u, 1ull << 40),
              "teamId~5 subId=1099511627776 own=9");
    EXPECT_EQ(fieldsOf<GuildComponentSchemaBase>(6u), "guildId=6 own=9");
    EXPECT_EQ(fieldsOf<GuildUniqueElementSchemaBase>(3u, 6u), "Id=3 guildId=6 own=9");
    // The guild's id is synced under the key teamId here, while the conditions of the same class
    // name the column guildId.
    EXPECT_EQ(fieldsOf<GuildCombinedElementSchemaBase>(6u, 4), "teamId=6 subId=4 own=9");
}

TEST(SchemaBase, ConditionsBindTheKeysAsValues) {
    const uint64_t id = 3, owner = 5;
    const RowCondition byId{"Id = ?", {id}}, byTeam{"teamId = ?", {owner}}, byGuild{"guildId = ?", {owner}};

    // The type of a value is spelled out because the id is bound as a 64-bit number, not as an
    // int.
    EXPECT_EQ(Row<SchemaBase>().QueryWhere(), (RowCondition{"Id = ?", {uint64_t{0}}}));
    EXPECT_EQ(Row<TeamComponentSchemaBase>(owner).QueryWhere(), byTeam);
    // An Id is enough to find the row, so the owner does not appear in the condition.
    EXPECT_EQ(Row<TeamUniqueElementSchemaBase>(id, owner).QueryWhere(), byId);
    EXPECT_EQ(Row<TeamCombinedElementSchemaBase>(owner, 4).QueryWhere(),
              (RowCondition{"teamId = ? AND subId = ?", {owner, 4}}));
    // The quote stays out of the statement: the whole text is bound as the second value.
    EXPECT_EQ(Row<TeamCombinedElementSchemaBase_String>(owner, "' OR 1=1").QueryWhere(),
              (RowCondition{"teamId = ? AND subId = ?", {owner, "' OR 1=1"}}));
    EXPECT_EQ(Row<TeamCombinedElementSchemaBase_ULong>(owner, id).QueryWhere(),
              (RowCondition{"teamId = ? AND subId = ?", {owner, id}}));
    EXPECT_EQ(Row<GuildComponentSchemaBase>(owner).QueryWhere(), byGuild);
    EXPECT_EQ(Row<GuildUniqueElementSchemaBase>(id, owner).QueryWhere(), byId);
    EXPECT_EQ(Row<GuildCombinedElementSchemaBase>(owner, 4).QueryWhere(),
              (RowCondition{"guildId = ? AND subId = ?", {owner, 4}}));

    // These need no row: they keep the owner's column and drop the key of the single element.
    EXPECT_EQ(TeamUniqueElementSchemaBase::BuildAllWhere(owner), byTeam);
    EXPECT_EQ(TeamCombinedElementSchemaBase_String::BuildAllWhere(owner), byTeam);
    EXPECT_EQ(GuildUniqueElementSchemaBase::BuildAllWhere(owner), byGuild);
    EXPECT_EQ(GuildCombinedElementSchemaBase::BuildAllWhere(owner), byGuild);
    // The whole list is one array value for one placeholder, so the statement is the same for any
    // number of ids.
    EXPECT_EQ(TeamUniqueElementSchemaBase::BuildMultipleIds({id, 8}),
              (RowCondition{"Id = ANY(?)", {std::vector<uint64_t>{id, 8}}}));
}

TEST(RowCondition, JoinsConditionsWithTheirValuesInOrder) {
    const uint32_t now = 100;
    // Only the || part gets parentheses, since AND binds tighter in SQL; without them b and c
    // would be grouped wrongly. The values follow their placeholders from left to right.
    EXPECT_EQ(Column("a") == 1 && (Column("b") <= now || Column("c") > 2) && Column("d") == "x",
              (RowCondition{"a = ? AND (b <= ? OR c > ?) AND d = ?", {1, now, 2, "x"}}));
}

} // namespace
} // namespace game
