/*
 * Offers the building types that fit a slot of the city and, while the recommended quest wants a
 * military tent or a lumber mill, leads the player to that type. BuildChoiceView does the choosing
 * and asks the overrides here for types, limits, counts, preview and start panel. m_guideState
 * drives the guide: onEnter sets it to "init", which holds back the start, and onInitEnd puts the
 * quest's id or an empty text in its place. After that, each refeash compares the chosen type with
 * the wanted one and shows or hides the hand.
 */
#include "view/popup/buildings/BuildListView.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildCost.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/shapes/Particles.h"

#include <algorithm>

// Ties a quest to its building: quest is compared with m_guideState, type with m_curItemId, and
// text is the key of what the guide says.
struct BuildListView::Guided
{
    const char* quest;
    int type;
    const char* text;
};

namespace
{
// Matches no guided quest, so guided() gives null while it stands; mayStart therefore tests for it
// separately.
constexpr const char* opening = "init";
// Both ends belong to the range: slots 17 and 51 are guided, 16 and 52 are not.
constexpr int firstGuidedSlot = 17;
constexpr int lastGuidedSlot = 51;

// moveCamera and preview test the result and do nothing when there is no city scene.
ImperialScene* city()
{
    return SceneController::getInstance()->getImperialScene();
}
} // namespace

BuildListView* BuildListView::create(int pos)
{
    return createWith<BuildListView>(&BuildListView::init, pos);
}

bool BuildListView::init(int pos)
{
    if (!BuildChoiceView::init(pos))
        return false;
    m_handBg->setVisible(false);
    return true;
}

bool BuildListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class gets the first try, and only names it does not take are bound here.
    return BuildChoiceView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_handParNode, m_handBg, m_npcNode, m_contentText, m_nameText);
}

void BuildListView::onEnter()
{
    BuildChoiceView::onEnter();
    m_guideState = opening;
}

// The place

std::string BuildListView::typesFor(int pos) const
{
    auto* controller = FunBuildController::getInstance();
    return controller->orderBuild(controller->getBuildByPos(pos));
}

int BuildListView::getAllowed(int type) const
{
    return getBuildLimit(std::to_string(type));
}

int BuildListView::getBuilt(int type) const
{
    return FunBuildController::getInstance()->getBuildNumByType(type);
}

bool BuildListView::hasBuilding(int type, int level) const
{
    return FunBuildController::getInstance()->isExistBuildByTypeLv(type, level);
}

void BuildListView::moveCamera()
{
    if (city())
        city()->onMoveToBuildAndOpen(m_pos, 1, 0.25f, false, false);
}

void BuildListView::preview(int type)
{
    if (!city())
        return;
    // The former preview goes first, so a type of 0 or less just clears the slot.
    city()->hideTmpBuild(m_pos);
    if (type > 0)
        city()->showTmpBuild(m_pos, type);
}

PopupBaseView* BuildListView::createStart(int type)
{
    return BuildUpgradeView::create(type, m_pos);
}

// The guide

void BuildListView::refeash(int index)
{
    // followGuide reads m_curItemId, so the base class has to take in the new index before it.
    BuildChoiceView::refeash(index);
    followGuide();
}

void BuildListView::guideReached()
{
    m_handBg->setVisible(false);
}

const BuildListView::Guided* BuildListView::guided() const
{
    // Static, because the function returns a pointer into this array.
    static constexpr Guided quests[] = {{"2201001", FunBuildController::militaryTent, "106034"},
                                        {"2102601", FunBuildController::lumberMill, "106033"}};
    const auto* found =
        std::ranges::find_if(quests, [this](const Guided& quest) { return m_guideState == quest.quest; });
    return found == std::end(quests) ? nullptr : found;
}

void BuildListView::followGuide()
{
    const Guided* quest = guided();
    if (!quest || m_pos < firstGuidedSlot || m_pos > lastGuidedSlot)
        return;
    if (m_curItemId != quest->type)
    {
        m_upBtn->setEnabled(false);
        m_handBg->setVisible(true);
        return showHand();
    }
    // The wanted type is chosen. m_guideState stays as it is, so turning to another type brings
    // the hand back.
    m_upBtn->setEnabled(true);
    m_handParNode->removeAllChildren();
    playTimeline("Loop");
    m_handBg->setVisible(false);
    m_npcNode->setVisible(false);
}

void BuildListView::onInitEnd(float seconds)
{
    BuildChoiceView::onInitEnd(seconds);
    m_npcNode->setVisible(false);
    m_guideIndex = -1;
    const QuestInfo* recommended = QuestController::getInstance()->getRecommendQuest(false);
    // With no recommended quest the state becomes empty and no longer "init", which ends the hold
    // in mayStart.
    m_guideState = recommended ? recommended->id : "";
    const Guided* quest = guided();
    if (!quest || m_pos < firstGuidedSlot || m_pos > lastGuidedSlot)
    {
        // Needed for slots outside the range: with the quest's id left in place, mayStart would go
        // on refusing the other types there.
        m_guideState.clear();
        return;
    }
    if (AnimationManager* animations = getAnimationManager())
        animations->setAnimationCompletedCallback(this, &BuildListView::AnimationCallbackEnd);
    m_contentText->setString(localText(quest->text));
    const auto entry = std::ranges::find(m_itemIds, quest->type);
    if (entry != m_itemIds.end())
        m_guideIndex = static_cast<int>(entry - m_itemIds.begin());
    showHand();
}

/** It shows which way to turn the arc. */
void BuildListView::showHand()
{
    // The hand can be shown at each turn, so the old particles are taken away before new ones are
    // added.
    m_handParNode->removeAllChildren();
    m_upBtn->setEnabled(false);
    addParticles(m_handParNode, "FingerDown_", 2);
    m_handBg->setVisible(true);
    // A wanted type at index 1 with index 3 chosen plays "Show"; at index 4 it plays "Show_3".
    playTimeline(m_guideIndex < m_curIndex ? "Show" : "Show_3");
    // The figure slides in only when it was hidden. followGuide hides it on the wanted type, so it
    // slides in anew when the player turns away.
    if (m_npcNode->isVisible())
        return;
    m_npcNode->setPosition(-650, -140);
    m_npcNode->setVisible(true);
    m_npcNode->runAction(MoveTo::create(0.3f, {-22, -140}));
}

bool BuildListView::mayStart() const
{
    const Guided* quest = guided();
    return BuildChoiceView::mayStart() && m_guideState != opening && (!quest || quest->type == m_curItemId);
}
