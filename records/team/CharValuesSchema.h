#pragma once

#include "core/containers/Maybe.h"
#include "records/base/TeamComponentSchemaBase.h"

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
    void doSync(ISynchronizer& s) override;
};

} // namespace game
