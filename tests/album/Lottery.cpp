/*
 * Shows the two lottery windows, the second with its cards in different states. Each page of the
 * second deals first and opens then, since the window shows what the controller has parsed by that
 * time.
 */
#include "album/Album.h"

#include "controller/LotteryController.h"
#include "kit/ServerData.h"
#include "view/popup/Lottery/LotteryAct2Cell.h"
#include "view/popup/Lottery/LotteryAct2View.h"
#include "view/popup/Lottery/LotteryActView.h"

#include "engine/files/UserDefaults.h"

namespace
{
/** The chest's cards, of which two were turned. */
void deal(const char* turned)
{
    UserDefaults::shared()->setInt(LotteryAct2Cell::guideStep, 6);
    // The text in turned takes the place of the question mark. In "201:1:4|0:5000:2" both entries
    // begin like one of the nine in lotteryInfo, "201:1" and "0:5000".
    LotteryController::shared()->parseLotteryData(serverData(
        json(R"({"type": 2, "lotteryInfo": "201:1|0:5000|200201:2|202:1|3:5000|200301:3|5:30|200:1|200202:1",
            "rewards": ?})",
             turned)));
}

const Album::Pages pages = {
    {"LotteryActView", [](Album& a) { a.openPanel<LotteryActView>(false); }},
    {"LotteryAct2View open",
     [](Album& a)
     {
         deal("");
         a.openPanel<LotteryAct2View>();
     }},
    {"LotteryAct2View",
     [](Album& a)
     {
         deal("201:1:4|0:5000:2");
         a.openPanel<LotteryAct2View>();
     }},
    {"LotteryAct2ShowView",
     [](Album& a)
     {
         deal("201:1:4|0:5000:2");
         a.press(a.openPanel<LotteryAct2View>(), "onViewClick");
     }},
};

const Album::Chapter chapter("Lottery", pages);
} // namespace
