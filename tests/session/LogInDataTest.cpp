#include "Net/command/InitCommand.h"
#include "controller/FunBuildController.h"
#include "controller/QuestController.h"
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "model/TreatInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>

namespace
{
constexpr int academy = 403000003;
constexpr int farm = 415000033;
constexpr int freePlace = 415000040;

/** A player in his city to whom the log-in data come once more. */
class DataRenewed : public Player
{
protected:
    void renew()
    {
        const size_t before = server.sent("user.request.picVer").size(); // it follows them
        (new InitCommand)->sendAndRelease();
        await([&] { return server.sent("user.request.picVer").size() > before; });
        pass(3s); // the city's tick has seen them
    }
    static GlobalData* global() { return GlobalData::shared(); }
};
} // namespace

TEST_F(DataRenewed, WhatTheServerDoesNotKnowHasGone)
{
    const Belongings owned = belongings();
    const size_t wounded = global()->treatMap.size();
    const size_t quests = QuestController::getInstance()->m_currentQuests.size();

    FunBuildInfo& site = global()->buildingMap[freePlace] = record(farm);
    site.itemId = freePlace;
    site.pos = freePlace % 1000;
    site.uuid.clear();
    site.state = FunBuildInfo::withoutNode;
    site.updateTime = global()->getWorldTime() + 600;
    pass(2s);
    ASSERT_TRUE(city()->getFunBuildById(freePlace));
    global()->treatMap["107900"].dead = 9;
    auto& tools = ToolController::getInstance()->m_toolInfos;
    std::ranges::find_if(tools, [](auto& tool) { return tool.second.getCNT() == 0; })->second.setCNT(7);
    QuestController::getInstance()->m_currentQuests["2100101"] =
        QuestController::getInstance()->m_allQuests.begin()->second;

    renew();
    EXPECT_EQ(belongings(), owned);
    EXPECT_FALSE(city()->getFunBuildById(freePlace));
    EXPECT_EQ(global()->treatMap.size(), wounded);
    EXPECT_EQ(QuestController::getInstance()->m_currentQuests.size(), quests);
}

TEST_F(DataRenewed, AnOrderThatIsUnderWayGoesOn)
{
    server.holds("build.upgrade");
    ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0));
    renew();
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    server.releases("build.upgrade");
    pass(2s);
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
    EXPECT_GT(record(academy).updateTime, global()->getWorldTime());
}

TEST_F(DataRenewed, MailsGoOnWithWhatWasReadAndWritten)
{
    const CCSafeObject<MailInfo> letter = storedMail("m2");
    const CCSafeObject<MailInfo> report = storedMail("battle");
    ASSERT_TRUE(letter && report);
    const size_t messages = letter->messages().size();
    letter->unsentText = "On my way";
    report->isReadContent = true;
    report->winner = "7";
    renew();
    EXPECT_EQ(storedMail("m2"), letter.getObject());
    EXPECT_EQ(letter->messages().size(), messages);
    EXPECT_EQ(letter->unsentText, "On my way");
    EXPECT_EQ(storedMail("battle"), report.getObject());
    EXPECT_EQ(report->winner, "7");
}

TEST_F(DataRenewed, PowerThatIsAboutToRiseCountsOnce)
{
    const double before = global()->playerInfo.buildingPower;
    ASSERT_GT(record(farm).powers[record(farm).level], 0);
    city()->getFunBuildById(farm)->onPlayUpEnd(false);
    renew(); // with the power of before, as the server knows of no new level
    pass(5s);
    EXPECT_EQ(global()->playerInfo.buildingPower, before);
}
