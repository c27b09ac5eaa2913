#include "album/Album.h"

#include "controller/GuideController.h"
#include "view/popup/guide/CommanderGetView.h"
#include "view/popup/guide/DragonFireView.h"
#include "view/popup/guide/FunctionOpenTips.h"
#include "view/popup/guide/GuideShowBtn.h"
#include "view/popup/guide/HelperAniCCB.h"

namespace
{
const Album::Pages pages = {
    {"FunctionOpenTips", [](Album& a) { a.open<FunctionOpenTips>("daily_task"); }},
    {"GuideShowBtn", [](Album& a) { a.open<GuideShowBtn>(); }},
    {"HelperAniCCB", [](Album& a) { a.open<HelperAniCCB>(); }},
    {"CommanderGetView", [](Album& a) { a.open<CommanderGetView>(); }},
    {"DragonFireView", [](Album& a) { a.open<DragonFireView>(); }},
};

const Album::Chapter chapter("guide", pages);
} // namespace
