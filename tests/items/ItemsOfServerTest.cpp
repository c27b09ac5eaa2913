/*
 * Items are bought and used through ToolController against the local server, and the checks read
 * the counts, effects and gold that come back into the client's data. A helper orders one item and
 * waits until it is owned, so each test can go on to use or compare it at once. One group of tests
 * begins as a fresh player with 1000 gold.
 */
#include "Ext/CCCommonUtils.h"
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "view/popup/items/ChestUseView.h"
#include "view/popup/items/ComposeView.h"

namespace
{
constexpr int ironChest = 200502;
constexpr int goldenChest = 200803;
constexpr int plate = 200801;

/** What the local server's items do. */
class ItemsOfServer : public Player
{
protected:
    static ToolController* tools() { return ToolController::getInstance(); }
    static int owned(int id) { return tools()->getToolInfoById(id).getCNT(); }
    static int gold() { return GlobalData::shared()->playerInfo.gold; }
    void buy(int id, int price = 0)
    {
        // The count is taken before the order, so the wait ends at exactly one more: with 2 owned
        // it waits for 3.
        const int before = owned(id);
        tools()->buyTool(id, 1, nullptr, static_cast<float>(price), false, true);
        await([=] { return owned(id) == before + 1; });
    }
};

class NewPlayersItems : public ItemsOfServer
{
protected:
    void begin() override
    {
        // The start and the gold are settled before Player::begin() runs.
        Server::beginsAs("new");
        Server::changesPlayer(R"({"user": {"gold": 1000}})");
        Player::begin();
    }
};
} // namespace

TEST_F(ItemsOfServer, WhatStrengthensMarchesDoesSoAlsoAfterTheNextLogIn)
{
    const struct
    {
        int item;
        int effect;
        float percent;
    } cases[] = {{200603, 301, 10}, {200604, 65, 50}, {200605, 8, 25}};
    for (const auto& one : cases)
    {
        // The goal is fixed before the purchase, so a bonus already there doesn't matter: 5 now
        // and 10 from the item make 15.
        const float raised = CCCommonUtils::getEffectValueByNum(one.effect) + one.percent;
        const auto isStronger = [&] { return CCCommonUtils::getEffectValueByNum(one.effect) == raised; };
        buy(one.item);
        tools()->useTool(one.item);
        await(isStronger);
        // Logging in again shows that the effect was kept by the server and not just in the
        // client.
        logInAgain();
        EXPECT_TRUE(isStronger()) << one.item;
    }
}

TEST_F(ItemsOfServer, AMaterialIsSoldAtTheWorkshopsPrice)
{
    constexpr int leather = 200701;
    const int before = gold();
    buy(leather, 30);
    EXPECT_EQ(gold(), before - 30);
}

TEST_F(NewPlayersItems, PartsFromChestsBecomeAWhole)
{
    for (int i = 0; i < 2; ++i)
    {
        buy(ironChest);
        tools()->useTool(ironChest);
        await([] { return dynamic_cast<ChestUseView*>(top()); });
        // The chest's popup has to go, or the next round's wait would find the old one.
        top()->closeSelf();
        pass(1s);
    }
    openPopup(ComposeView::create(plate));
    pass(1s);
    tap(top<ComposeView>(), "m_cancelBtn");
    pass(2s);
    EXPECT_EQ(owned(goldenChest), 1);
}

TEST_F(NewPlayersItems, TheCrystalOfAGoldenChestCanBeSpentAtOnce)
{
    buy(goldenChest);
    tools()->useTool(goldenChest);
    await([] { return dynamic_cast<ChestUseView*>(top()); });
    EXPECT_GT(GlobalData::shared()->playerInfo.crystal, 0);
}
