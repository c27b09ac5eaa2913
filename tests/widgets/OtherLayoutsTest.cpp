/*
 * Opens views of the game with layouts that differ from the shipped ones in one place, to see that
 * the view code copes with them. A test first calls change, which writes an altered copy into a
 * folder of its own and puts that folder first in the search path; a view opened after that reads
 * the copy. A view opened before the change would still have the old layout.
 */
#include "controller/LocalController.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Protocols.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Shown.h"
#include "view/popup/alliance/AlertAddAllianceView.h"
#include "view/popup/alliance/AllianceApplyMessageView.h"
#include "view/popup/alliance/AllianceJoinPushPopupView.h"
#include "view/popup/alliance/AllianceSignCell.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/alliance/JoinAlliaceCell.h"
#include "view/popup/settings/SetAccountView.h"

namespace
{
/** The game with layouts by another hand, which differ from ours in one thing. */
class OtherLayouts : public Game
{
protected:
    void TearDown() override
    {
        // The file system is shared, so the altered layouts would otherwise be found by later
        // tests. It is reset before the game is taken down.
        CCFileUtils::shared()->setSearchPaths({""});
        Game::TearDown();
    }

    static void change(const std::string& layout, const std::string& ours, const std::string& theirs)
    {
        auto* files = CCFileUtils::shared();
        const std::string file = "ccbi/" + layout + ".ccbi";
        const std::string folder = files->getWritablePath() + "theirs/";
        std::string text = files->readFile(file);
        const size_t at = text.find(ours);
        // Stops if the shipped layout no longer has the text, as the test would then check nothing
        // new. It leaves this helper only, and the calling test runs on.
        ASSERT_NE(at, std::string::npos) << layout;
        std::filesystem::create_directories(folder + "ccbi");
        // Replaces the first occurrence and no other.
        CCFileUtils::writeFile(folder + file, text.replace(at, ours.size(), theirs));
        files->setSearchPaths({folder, ""});
    }
};
} // namespace

TEST_F(OtherLayouts, MayHaveAnotherClassOfLabel)
{
    change("JoinAllianceInfoView02", "CCLabelQJTTF", "CCLabelQJ");
    auto* message = open<AllianceApplyMessageView>("I have wood to spare.");
    EXPECT_EQ(text(message, "m_messageLabel"), "I have wood to spare.");
    EXPECT_EQ(node(message, "m_messageLabel")->asColored()->getColor(), Color3B(201, 182, 140));

    change("AlertAddAllianceView", "CCLabelQJBMFont \"200 gold\" font 40", "BitmapLabel \"\"");
    // The altered label has lost its sample text, so what is read here was written by the game.
    EXPECT_EQ(text(open<AlertAddAllianceView>(), "m_txt2"), localText("115169", {"200"}));

    change("SetAccount", "CCLabelQJTTF \"Rolf", "SystemLabel \"Rolf");
    EXPECT_NE(text(open<SetAccountView>(), "m_nameLabel"), "");
}

TEST_F(OtherLayouts, MayHaveButtonsThatTheGameNeverShows)
{
    // Adds a button under a name that the cell knows, though the shipped layout has none at this
    // place.
    change("JoinAllianceCell", " as m_RestrictIcon\n",
           " as m_RestrictIcon\n  Button btn_green.png 100x50 as m_applyBtn\n");
    EXPECT_FALSE(shows(open<JoinAlliaceCell>(nullptr, nullptr), "m_applyBtn"));
}

TEST_F(OtherLayouts, MayBeSmallerThanTheWindow)
{
    // Taken from the scene before the view opens, as the view itself no longer fills the window.
    const Point middle = middleOf(scene());
    change("HouseJionDialog", "Node 100%x100%", "Node 560x380");
    auto* welcome = open<AllianceJoinPushPopupView>();
    pass(100ms);
    EXPECT_EQ(middleOf(welcome), middle);
    EXPECT_EQ(middleOf(node(welcome, "m_btnOk")).x, middle.x);
}

TEST_F(OtherLayouts, MayLetAListStandOnTheWindowsFoot)
{
    change("AlliancePayView", "Node 640x791 at 0,top-345 anchor topleft as m_funNode",
           "Node 640x100 as m_funNode");
    // The list's node is only 100 high instead of 791, and still at least three cells must be
    // made.
    EXPECT_GE(findAll<AllianceSignCell>(openPanel<AllianceSignView>(0)).size(), 3u);
}
