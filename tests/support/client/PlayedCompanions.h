/*
 * Gives a hero pets and vehicles and works the tiles that show them. The bring methods enter each
 * companion in the client's and the server's team, so that requests about its id find it on both
 * sides; idsOf and tap then read the tiles of a grid by that id.
 */
#pragma once

#include <memory>
#include <vector>

#include "client/skills/pets/PetBtn.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/messages/MessageWindow.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/ShownRows.h"

namespace game {

// A player who has pets and vehicles, which the server knows as well.
class PlayedCompanions : public PlayedBag {
protected:
    // Gives the hero a pet on both sides.
    std::shared_ptr<PetSchema> bringPet(const char* kind, uint64_t id) {
        for (TeamInfo* each : bothSides(player)) {
            // Each side gets an object of its own, so a change on one does not show on the other
            // by itself.
            each->addPet(std::make_shared<PetSchema>(id, 0, kind));
        }
        return player.team->findPet(id);
    }
    std::shared_ptr<VehicleSchema> bringVehicle(const char* kind, uint64_t id) {
        for (TeamInfo* each : bothSides(player)) {
            each->addVehicle(std::make_shared<VehicleSchema>(id, 0, kind));
        }
        return player.team->findVehicle(id);
    }
    template <class Tile>
    static std::vector<uint64_t> idsOf(const SmartGrid& grid) {
        std::vector<uint64_t> ids;
        for (const Tile* const each : rowsOf<Tile>(grid)) ids.push_back(each->info()->Id);
        return ids;
    }
    template <class Tile = PetBtn>
    void tap(const SmartGrid& grid, uint64_t id) {
        for (Tile* const each : rowsOf<Tile>(grid)) {
            if (each->info()->Id == id) return click(each);
        }
        // Does not stop the test, which goes on without a click.
        ADD_FAILURE() << "no pet " << id;
    }
    void answerBox(Ref<Button> MessageWindow::*button) {
        auto* const box = Scenes::find<MessageWindow>();
        // Leaves only this method when no box is open; the test itself goes on.
        ASSERT_TRUE(box && box->isActive());
        click(box->*button);
    }
};

} // namespace game
