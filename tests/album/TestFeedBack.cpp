/*
 * Shows a survey and the editor for one of its answers, both fed by a canned reply.
 */
#include "album/Album.h"

#include "controller/TestFeedBackController.h"
#include "view/popup/TestFeedBack/TestEditView.h"
#include "view/popup/TestFeedBack/TestFeedBackView.h"

namespace
{
void openSurvey(Album& a)
{
    TestFeedBackController::purge();
    // The reply has to be in place before initFeedBack asks for it. One question comes with an
    // answer and one without, so the page shows both.
    a.server.replies("suggestion.get", R"({"version": "3", "name": "Rolf", "serverId": "0012",
        "endTime": "4000000000", "suggestion": [
            {"index": "1", "content": "What do you like best?", "suggestion": "The titans!"},
            {"index": "2", "content": "What would you change? Write as much as you like, we read it all."}]})");
    TestFeedBackController::shared()->initFeedBack();
    a.open<TestFeedBackView>();
    a.pass(500ms);
}

const Album::Pages pages = {
    {"TestFeedBackView", openSurvey},
    {"TestEditView",
     [](Album& a)
     {
         openSurvey(a);
         // Index and text are those of the first question above.
         a.open<TestEditView>(1, "The titans!");
     }},
};

const Album::Chapter chapter("TestFeedBack", pages);
} // namespace
