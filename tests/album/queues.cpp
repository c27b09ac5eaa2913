/*
 * Opens the popup that speeds up a queue, for building 423 and a queue of type 1.
 */
#include "album/Album.h"

#include "controller/QueueController.h"
#include "view/popup/queues/PropSpeedupView.h"

namespace
{
const Album::Pages pages = {
    {"PropSpeedupView", [](Album& a)
     { PropSpeedupView::show(3, a.building(423), QueueController::getInstance()->getQidByType(1)); }},
};

const Album::Chapter chapter("queues", pages);
} // namespace
