#include "data/combat/MovePath.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

MovePath MovePath::read(CSVLineReader& reader) {
    MovePath path;
    path.moveType = reader.ParseEnum(MoveType::Direct);
    path.midRatio = reader.ParseFloat();
    path.midHeight = reader.ParseFloat();
    return path;
}

void MovePath::write(CSVWriter& writer, const Maybe<MovePath>& path) {
    if (path.absent()) return writer.AddComma(3);
    writer.ParseEnum(path->moveType);
    writer.ParseFloat(path->midRatio);
    writer.ParseFloat(path->midHeight);
}

void MovePath::sync(ISynchronizer& s) {
    s.syncenum("moveType", moveType);
    s.sync("midRatio", midRatio);
    s.sync("midHeight", midHeight);
}

} // namespace game
