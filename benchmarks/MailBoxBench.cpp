/*
 * Fills the mail controller with 2,000 generated mails, then measures how long the popup that
 * lists them takes to open. The box is filled once, in the fixture's constructor; closing the
 * popups is handed to measure as a function of its own, apart from the opening.
 */
#include "Bench.h"
#include "Measured.h"

#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "view/popup/mail/MailPopUpView.h"

namespace
{
constexpr int mails = 2000;

/** Conversations, reports and the system's mails, half of them read. */
class FullBox : public Measured<Game>
{
public:
    FullBox()
    {
        constexpr int kinds[] = {4, 1, 2, 2};
        // Of each four mails one has type 4, one type 1 and two type 2. Status is 1 for the odd
        // ones, which include all of type 1.
        for (int i = 1; i <= mails; ++i)
        {
            // Lets go of each mail's parsed data at once instead of gathering 2,000 of them.
            const AutoreleasePool pool;
            const std::string text =
                json(R"({"title": "A word with you", "fromName": "Mirela", "uid": ?, "fromUid": ?,
                    "createTime": ?, "type": ?, "status": ?, "chats": [{"contents": "Come at once."}]})",
                     "m" + std::to_string(i), i, i * 1000, kinds[i % 4], i % 2);
            MailController::getInstance()->addMailToList(serverData(text), true);
        }
    }
};
} // namespace

BENCH("opening a box with 2,000 mails", 30)
{
    const FullBox game;
    measure(
        []
        {
            const AutoreleasePool pool;
            PopupViewController::getInstance()->addPopupInView(MailPopUpView::create(0));
        },
        []
        {
            const AutoreleasePool pool;
            PopupViewController::getInstance()->removeAllPopupView();
        });
}
