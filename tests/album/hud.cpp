#include "album/Album.h"

namespace
{
const Album::Pages pages = {
    {"UIComponent", [](Album&) {}},
    {"UIComponent map", [](Album&) {}, SceneController::sceneWorld},
};

const Album::Chapter chapter("hud", pages);
} // namespace
