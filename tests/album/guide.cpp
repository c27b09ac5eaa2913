/*
 * Fills the album's chapter "guide" with pages of two kinds. The first five open one view each;
 * the rest set a step by its id and leave it to GuideController what appears. The step pages come
 * last because the overlay stays on top of whatever is opened after it.
 */
#include "album/Album.h"

#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "model/ArmyInfo.h"
#include "view/popup/guide/CommanderGetView.h"
#include "view/popup/guide/DragonFireView.h"
#include "view/popup/guide/FunctionOpenTips.h"
#include "view/popup/guide/GuideShowBtn.h"
#include "view/popup/guide/HelperAniCCB.h"

namespace
{
/** From then on the tutorial's overlay lies over all. */
void guide(const char* step)
{
    // Nothing here sets the flag back, so it stays false for the pages that follow.
    LocalController::shared()->getDebugConfig()->skip = false;
    GuideController::share()->setGuide(step);
}

const Album::Pages pages = {
    {"FunctionOpenTips", [](Album& a) { a.open<FunctionOpenTips>("daily_task"); }},
    {"GuideShowBtn", [](Album& a) { a.open<GuideShowBtn>(); }},
    {"HelperAniCCB", [](Album& a) { a.open<HelperAniCCB>(); }},
    {"CommanderGetView", [](Album& a) { a.open<CommanderGetView>(); }},
    {"DragonFireView", [](Album& a) { a.open<DragonFireView>(); }},
    {"NewPlotView", [](Album&) { guide("3010100"); }},
    {"NewPlotView two", [](Album&) { guide("3900010"); }},
    {"GuideTips", [](Album&) { guide("3900040"); }},
    {"GuidePlotView", [](Album&) { guide("3900091"); }},
    {"TargetGuideDianceView",
     [](Album&)
     {
         // Changed before the step is set, so that the step already finds 200 of them free.
         GlobalData::shared()->armyMap.at("107000").free = 200;
         guide("3900206");
     }},
};

const Album::Chapter chapter("guide", pages);
} // namespace
