/*
 * Gives the quest views a common look and common actions: icons, progress, bar glow, falling
 * resources, and the ways to a quest's page, store or details. The functions hold no state of
 * their own and work from the quest and the node they are given. A caller that handles a reward
 * button asks visitPage and visitGoldStore first, and claims only when both return false.
 */
#include "view/popup/achievement/QuestLook.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/command/QuestCommands.h"
#include "controller/GameController.h"
#include "controller/ParticleController.h"
#include "engine/draw/Sprite.h"
#include "model/QuestInfo.h"
#include "view/guiExt/DropRdCCB.h"
#include "view/popup/achievement/AchievementDetailPopUpView.h"
#include "view/popup/offers/GoldExchangeView.h"

#include <algorithm>

namespace
{
/** Where a tablet has no large picture, the holder is enlarged. */
Sprite* createIcon(const std::string& frame, Node* holder)
{
    if (!isHD())
        return CCLoadSprite::createSprite(frame);
    const std::vector<std::string> pieces = CCCommonUtils::splitString(frame, ".");
    // "a.png" becomes "a_hd.png". A name without a dot has no large form and goes on to the
    // enlarged holder.
    const std::string large = pieces.size() < 2 ? "" : pieces[0] + "_hd." + pieces[1];
    if (!large.empty() && CCLoadSprite::getSF(large))
        return CCLoadSprite::createSprite(large);
    holder->setScale(2);
    return CCLoadSprite::createSprite(frame);
}

// Holds only while the quest is in progress; once it is complete, the visit functions step aside
// and the reward can be claimed.
bool isOpen(const QuestInfo& quest, const char* id)
{
    return quest.id == id && quest.state == QuestInfo::inProgress;
}
} // namespace

void showQuestIcons(Node* holder, const QuestInfo& quest)
{
    if (!holder)
        return;
    holder->removeAllChildren();
    const Sprite* first = nullptr;
    for (const std::string& frame : {quest.icon1, quest.icon2})
    {
        if (frame.empty())
            continue;
        Sprite* icon = createIcon(frame, holder);
        icon->setAnchorPoint({0.5f, 0.5f});
        holder->addChild(icon);
        if (first)
        {
            const Size outer = first->getContentSize();
            const Size inner = icon->getContentSize();
            // Both icons are anchored at their centres, so half the difference in size brings
            // their right and lower edges together. For a first icon of 100 by 100 and a second of
            // 40 by 40 the offset is 30, -30. If only one frame is named, it stays in the middle.
            icon->setPosition((outer.width - inner.width) / 2, (inner.height - outer.height) / 2);
        }
        first = icon;
    }
}

float reachedShare(double reached, double target)
{
    // A target of 0 gives an empty bar instead of a division by zero; 150 of 100 is held at 1, so
    // the bar never outgrows its frame.
    return target > 0 ? static_cast<float>(std::clamp(reached / target, 0., 1.)) : 0;
}

std::string reachedText(double reached, double target)
{
    return CC_CMDITOA(static_cast<int>(std::min(reached, target))) + "/" +
           CC_CMDITOA(static_cast<int>(target));
}

void addBarGlow(Node* holder)
{
    constexpr float faint = 100 / 255.f;
    constexpr Color4F colours[] = {
        {1, 200 / 255.f, 100 / 255.f, faint}, {1, 200 / 255.f, 0, faint}, {1, 1, 1, faint}};
    for (int i = 1; holder && i <= 3; ++i)
    {
        SelfParticle* glow = ParticleController::createParticle("Loading_" + std::to_string(i));
        if (!glow)
            continue;
        glow->setStartColor(colours[i - 1]);
        // The particles end without colour or alpha, so they fade out instead of vanishing at full
        // strength. A system that could not be created is left out and the others still show.
        glow->setEndColor({0, 0, 0, 0});
        holder->addChild(glow);
    }
}

int droppedResource(const QuestInfo& quest)
{
    // The kinds leave out 4, so they are written out and cannot be taken from the position in the
    // table.
    constexpr std::pair<const char*, int> types[] = {
        {"wood", 0}, {"stone", 1}, {"iron", 2}, {"food", 3}, {"gold", 5}};
    for (const auto& [word, type] : types)
    {
        if (quest.rewardshow == word)
            return type;
    }
    return -1;
}

void dropResource(Node* view, int type)
{
    // Accepts the -1 of droppedResource as it is and then adds nothing, so callers need no check
    // of their own.
    DropRdCCB* drop = type < 0 ? nullptr : DropRdCCB::create(type);
    if (!drop)
        return;
    if (isHD())
        drop->setScale(2);
    view->addChild(drop);
}

bool isOutsideQuest(const std::string& id)
{
    return id == rateAppQuest || id == likePageQuest || id == goldStoreQuest;
}

bool visitPage(const QuestInfo& quest)
{
    // For a fan page quest that is already complete this test and the next one fail, and the false
    // at the end tells the caller to go on with the claim.
    if (isOpen(quest, likePageQuest))
    {
        GameController::getInstance()->gotoFaceBookLike();
        (new FSTaskCommand(FSTaskCommand::fanPage))->sendAndRelease();
        return true;
    }
    if (!isOpen(quest, rateAppQuest))
        return false;
    // sendAndRelease below gives up the command made with new, so nothing here may delete it or
    // use it afterwards.
    GameController::getInstance()->updateVersion(nullptr);
    (new FSTaskCommand(FSTaskCommand::storeRating))->sendAndRelease();
    return true;
}

bool visitGoldStore(const QuestInfo& quest)
{
    if (!isOpen(quest, goldStoreQuest))
        return false;
    openPopup(GoldExchangeView::create());
    return true;
}

void openQuestDetails(QuestInfo* quest)
{
    openPanel(AchievementDetailPopUpView::create(quest));
}
