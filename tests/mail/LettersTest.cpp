#include "controller/MailController.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/PopupBaseView.h"

namespace
{
class Letters : public Player
{
protected:
    static MailController* mails() { return MailController::getInstance(); }
    PopupBaseView* read(const std::string& uid)
    {
        mails()->openMailReadPop(uid);
        pass(1s);
        return PopupViewController::getInstance()->getCurrentPopupView();
    }
    static void expectTexts(Node* view, const std::vector<std::string>& texts)
    {
        const std::string shown = shownTexts(view);
        for (const std::string& text : texts)
            EXPECT_NE(shown.find(text), std::string::npos) << text << " in " << shown;
    }
};

TEST_F(Letters, EachKindShowsItsContent)
{
    const struct
    {
        const char* uid;
        std::vector<std::string> texts;
    } letters[] = {
        {"m1", {"Your walls stand", "Claim"}},
        {"letter-notice", {"The season of storms is over"}},
        {"letter-research", {"torches, rope"}},
        {"letter-studio", {"Reply", "Like", "Share"}},
        {"letter-update", {"Version 1.0.0", "Many small faults are gone.", "25,000"}},
        {"letter-invitation", {"Stonewatch", "21/40", "We hold the river", "Join"}},
        {"letter-application", {"Ida", "310000", "Accept"}},
        {"letter-move", {"Mirela invites you", "Move there"}},
        {"letter-removed", {"Stonewatch", "Bram has removed you"}},
        {"letter-refused", {"Stonewatch", "Other alliances"}},
        {"letter-gift", {"(OAK)Mirela", "You held the pass", "Take it"}},
        {"letter-rewards", {"1,500", "Claim", "Donate"}},
    };
    for (const auto& letter : letters)
    {
        PopupBaseView* view = read(letter.uid);
        picture(letter.uid);
        expectTexts(view, letter.texts);
        PopupViewController::getInstance()->removeAllPopupView();
        pass(500ms);
    }
    mails()->openMailDialogViewFirst("Cato", "1000005", "", MailType::sent);
    pass(1s);
    picture("conversation");
    expectTexts(PopupViewController::getInstance()->getCurrentPopupView(), {"three good wheels", "Translate"});
}
} // namespace
