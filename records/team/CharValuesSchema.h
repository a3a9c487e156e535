/*
 * Holds ten texts for one character and syncs each under its own name. The class gives them no
 * meaning and does not read them, so whoever fills a value also decides its format.
 */
#pragma once

#include "core/containers/Maybe.h"
#include "records/base/TeamComponentSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// Values that the servers keep for a character, each with a use of its own.
class CharValuesSchema : public TeamComponentSchemaBase {
public:
    Text value01;
    Text value02;
    Text value03;
    Text value04;
    Text value05;
    Text value06;
    Text value07;
    Text value08;
    Text value09;
    Text value10;

    using TeamComponentSchemaBase::TeamComponentSchemaBase;

protected:
    // Each name has to stay with its member, or values synced before would land in another.
    void doSync(ISynchronizer& s) override {
        s.sync("value01", value01);
        s.sync("value02", value02);
        s.sync("value03", value03);
        s.sync("value04", value04);
        s.sync("value05", value05);
        s.sync("value06", value06);
        s.sync("value07", value07);
        s.sync("value08", value08);
        s.sync("value09", value09);
        s.sync("value10", value10);
    }
};

} // namespace game
