#include "album/Album.h"

namespace
{
const Album::Pages pages = {
    {"ImperialScene", [](Album&) {}},
    {"DragonScene", [](Album&) {}, SceneController::sceneDragonValley},
    {"WorldMapView", [](Album&) {}, SceneController::sceneWorld},
};

const Album::Chapter chapter("scenes", pages);
} // namespace
