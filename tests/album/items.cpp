/*
 * Shows the popups for the player's items: the backpack, buying in bulk, chests, composing, and
 * the ways to use an item. Many pages just open a view with fixed arguments. A few first change
 * the shared data or look something up in it, so what they show depends on the account that is
 * logged in.
 */
#include "album/Album.h"

#include "Net/command/StaminaCommands.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/items/BackpackView.h"
#include "view/popup/items/BatchBuyItemView.h"
#include "view/popup/items/ChestUseView.h"
#include "view/popup/items/ComposeView.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/popup/items/StaminaInfoView.h"
#include "view/popup/items/UseBackpackItemView.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/popup/items/UseEneryToolsPopView.h"
#include "view/popup/items/UseItemStatusView.h"
#include "view/popup/items/UseResToolView.h"
#include "view/popup/items/UseToolView.h"

namespace
{
// The chest goes to ToolController, whose useTool call has to bring up the view; the other item
// ids are handed to views directly.
constexpr int speedUp = 200201;
constexpr int chest = 200501;
constexpr int plate = 200801;
constexpr int shieldStatus = 1;

const Album::Pages pages = {
    {"BackpackView", [](Album& a) { a.openPanel<BackpackView>(0, BackpackView::speedUps); }},
    {"BatchBuyItemView", [](Album& a) { a.openPanel<BatchBuyItemView>(speedUp, 60); }},
    {"ChestUseView", [](Album&) { ToolController::getInstance()->useTool(chest); }},
    {"ChestRDView",
     [](Album& a)
     {
         // The reward is written out by hand, so no chest has to be opened for it: two of item
         // 200201 and 30 of the reward with type 5.
         a.open<ChestRDView>(serverData(R"({"day": 99999, "itemEffectObj": {"reward": [
            {"type": 7, "value": {"id": 200201, "num": 2}}, {"type": 5, "value": {"num": 30}}]}})"));
     }},
    {"ComposeView", [](Album& a) { a.open<ComposeView>(plate); }},
    {"ItemStatusView", [](Album& a) { a.openPanel<ItemStatusView>(); }},
    {"StaminaInfoView",
     [](Album& a)
     {
         (new StaminaInfoCommand)->sendAndRelease();
         // Opened right after the command is sent; nothing here waits for the answer.
         a.open<StaminaInfoView>();
     }},
    {"UseBackpackItemView", [](Album& a) { a.open<UseBackpackItemView>(speedUp); }},
    {"UseCDToolView",
     [](Album& a)
     {
         const auto& queues = GlobalData::shared()->queueMap;
         // An empty key marks a queue without work, so this finds the first one, in the order of
         // the map, that has something to speed up.
         const auto busy =
             std::ranges::find_if(queues, [](const auto& queue) { return !queue.second.key.empty(); });
         // Has to come before busy is used, since the end iterator must not be dereferenced.
         if (busy == queues.end())
             throw std::out_of_range("no queue works");
         a.openPanel<UseCDToolView>(busy->second.key, busy->second.qid, false, 0, 0);
     }},
    {"UseEneryToolsPopView",
     [](Album& a)
     {
         WorldController::getInstance()->currentStamina = 10; // with all of it, there is nothing to refill
         a.open<UseEneryToolsPopView>();
     }},
    {"UseItemStatusView", [](Album& a)
     { a.openPanel<UseItemStatusView>(shieldStatus, "Peace Shield", "Nobody can attack your city."); }},
    {"UseResToolView", [](Album& a) { a.openPanel<UseResToolView>(0, "", ""); }},
    {"UseToolView",
     [](Album& a) { a.openPanel<UseToolView>("use.vip.activity", ValueDict::create(), "103004"); }},
    {"UseToolView portrait",
     [](Album& a)
     {
         ValueDict* chosen = ValueDict::create();
         // The chosen picture has to differ from the present one, or there would be no change to
         // show: g008 becomes g015, and any other, g015 included, becomes g008.
         chosen->set("pic", GlobalData::shared()->playerInfo.pic == "g008" ? "g015" : "g008");
         a.openPanel<UseToolView>("change.pic", chosen, "");
     }},
};

const Album::Chapter chapter("items", pages);
} // namespace
