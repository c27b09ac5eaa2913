/*
 * Shows a player's medals as a list of shelves and lets the owner pick the one for his profile. On
 * entering the stage the wall copies the medal ids from AchievementController and reloads the
 * table, whose shelves pass single ids to their MedalCells; these look the details up by id
 * whenever they draw or are tapped. A tap on an own medal only notes it in selectedMedalId, which
 * the cells and the wall share, and onExit stores and sends the last choice.
 */
#include "view/popup/achievement/MedalNewNode.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AchievementController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/achievement/MedalLook.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int shelfSize = 3;

/** The own medal that the player has tapped last; the server hears of it when he leaves the wall. */
std::string selectedMedalId;

AchievementController* achievements()
{
    return AchievementController::getInstance();
}
} // namespace

// The wall

MedalNewNode* MedalNewNode::create(int type)
{
    return createWith<MedalNewNode>(&MedalNewNode::init, type);
}

bool MedalNewNode::init(int type)
{
    useSheets(this, {310});
    m_type = type;
    if (Node* root = loadLayout(this, "MedalNewNode"))
        root->setAnchorPoint({0, 1});
    // The list grows by whatever the window has beyond the layout's design height. Where that is
    // 1136, a window 1280 high adds 144, and another player's wall gets 100 more, so 244.
    const float extra = std::trunc(Director::shared()->getWinSize().height - byScreen(1136.f, 2048.f)) +
                        (type == own ? 0 : 100);
    m_listNode->setContentSize({byScreen(640.f, 1536.f), m_listNode->getContentSize().height + extra});
    m_rdMsgLabel->setString(localText("137405"));
    selectedMedalId.clear();
    m_table = ListView::in(
        m_listNode, byScreen(Size(640, 228), Size(1536, 456)),
        [this] { return (m_medalIds.size() + shelfSize - 1) / shelfSize; },
        [this](int row) { return m_table->cell<MedalNewNodeCell>(shelf(row), m_type); });
    m_table->setTouchPriority(1);
    return true;
}

std::vector<std::string> MedalNewNode::shelf(int row) const
{
    const auto first = m_medalIds.begin() + row * shelfSize;
    return {first, std::min(first + shelfSize, m_medalIds.end())};
}

bool MedalNewNode::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listNode, m_rdMsgLabel);
}

void MedalNewNode::onEnter()
{
    loadSheets({503});
    Node::onEnter();
    // Forgets a choice from an earlier visit, so that onExit sends only what was tapped during
    // this one.
    selectedMedalId.clear();
    reloadData(nullptr);
}

void MedalNewNode::onExit()
{
    Node::onExit();
    CCLoadSprite::doResourceByCommonIndex(503, false);
    // A reference into GlobalData, so the assignment below changes the player's medal itself. It
    // has to happen before changePlayerMedalId, which is given no id. Without a tap, or with a tap
    // on the medal already shown, nothing is sent.
    std::string& shown = GlobalData::shared()->medalId;
    if (selectedMedalId.empty() || selectedMedalId == shown)
        return;
    shown = selectedMedalId;
    achievements()->changePlayerMedalId();
}

void MedalNewNode::reloadData(RefObject* /*unused*/)
{
    const ValueArray* ids =
        m_type == anotherPlayers ? achievements()->getOtherMedalInfo() : achievements()->getMyMedalInfo();
    // The table's callbacks read m_medalIds for the number of shelves and their content, so the
    // list must be complete before the table reloads.
    m_medalIds.clear();
    for (int i = 0; i < ids->count(); ++i)
        m_medalIds.push_back(ids->getText(i));
    m_table->reloadData();
}

// A shelf

MedalNewNodeCell* MedalNewNodeCell::create(const std::vector<std::string>& ids, int type)
{
    return createWith<MedalNewNodeCell>(&MedalNewNodeCell::init, ids, type);
}

bool MedalNewNodeCell::init(const std::vector<std::string>& ids, int type)
{
    setContentSize(byScreen(Size(640, 208), Size(1536, 456)));
    for (const int half : {0, 1})
    {
        Sprite* board = CCLoadSprite::createSprite("KIng_picture_05.png");
        board->setPosition(byScreen(Point(160 + half * 320.f, 20), Point(half * 768.f, 0)));
        if (isHD())
        {
            board->setAnchorPoint({0, 0});
            board->setScale(2.4f, 2);
        }
        addChild(board);
    }
    setData(ids, type);
    return true;
}

// Medals are children tagged 0 to 2, made on the first call and filled again on later ones. With a
// single id, medal 0 shows and the other two are hidden with an empty id; they stay as children,
// so the shelf can show three again when it is reused.
void MedalNewNodeCell::setData(const std::vector<std::string>& ids, int type)
{
    for (int i = 0; i < shelfSize; ++i)
    {
        auto* medal = dynamic_cast<MedalCell*>(getChildByTag(i));
        if (!medal)
        {
            // The id can be empty here because init ignores it; setData below gives the medal its
            // content.
            medal = MedalCell::create("", type);
            medal->setPosition(byScreen(Point(i * 210.f, 0), Point(i * 490.f + 90, 0)));
            addChild(medal, 100, i);
        }
        const bool isThere = i < std::ssize(ids);
        medal->setVisible(isThere);
        medal->setData(isThere ? ids[i] : "", type);
    }
}

// A medal

MedalCell* MedalCell::create(const std::string& id, int type)
{
    return createWith<MedalCell>(&MedalCell::init, id, type);
}

bool MedalCell::init(const std::string& /*id*/, int /*type*/)
{
    loadLayout(this, "MedalCell");
    m_rectSp->setVisible(false);
    // Kept because showName moves the label; counting from its current place would let a reused
    // cell sink further with each long name.
    m_nameY = m_nameTTF->getPositionY();
    touchesOnStage(this, 2, Swallow::no);
    observeOnStage(this, picked, &MedalCell::touchCallBack);
    return true;
}

bool MedalCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_medalIcon, m_nameTTF, m_speStarTTF, m_speStarNode, m_starNode, m_touchNode, m_rectSp);
}

// setData has usually added the glow already. Adding it again does not double it, since
// addParticle empties its node first.
void MedalCell::onEnter()
{
    Node::onEnter();
    addParticle();
}

// Looks the medal up anew on each call, in the map that belongs to the wall's type. The reference
// is meant for use at once: the map may be refilled later, so keep m_id and not the result.
const MedalInfo& MedalCell::info() const
{
    static const MedalInfo none;
    const auto& medals =
        m_type == MedalNewNode::own ? achievements()->m_myMedalMap : achievements()->m_otherMedalMap;
    const auto found = medals.find(m_id);
    return found == medals.end() ? none : found->second;
}

void MedalCell::setData(const std::string& id, int type)
{
    m_id = id;
    m_type = type;
    const MedalInfo& medal = info();
    // The frame marks the medal on the player's profile and so appears on his own wall alone. An
    // id of 0 never gets it, even if the stored medalId also reads as 0.
    m_rectSp->setVisible(type == MedalNewNode::own && medal.id != 0 &&
                         medal.id == integerOf(GlobalData::shared()->medalId));
    m_medalIcon->setDisplayFrame(CCLoadSprite::loadResource(medalFrame(medal.iconMain)));
    CCCommonUtils::setSpriteGray(m_medalIcon, !medal.obtained);
    showName();
    showStars();
    addParticle();
}

/** A name of three lines begins lower, clear of the stars. */
void MedalCell::showName()
{
    constexpr float twoLines = 60;
    const MedalInfo& medal = info();
    m_nameTTF->setString(medal.obtained ? medal.name : localText("137406"));
    // Measured after the text is set, since the height depends on it. Outside HD an obtained
    // medal's name 75 high moves down by 10, while one of exactly 60 stays.
    const float height = m_nameTTF->getShownSize().height;
    const bool isLower = medal.obtained && !isHD() && height > twoLines;
    m_nameTTF->setPositionY(isLower ? m_nameY - 10 : m_nameY);
}

void MedalCell::showStars()
{
    const MedalInfo& medal = info();
    // A medal not yet obtained shows no lit stars at level 3, but at level 7 it still shows "X7".
    showMedalStars(m_starNode, m_speStarNode, m_speStarTTF,
                   medal.obtained || medal.level > medalStars ? medal.level : 0);
}

void MedalCell::addParticle()
{
    // Cleared before the check, so a reused cell that now holds a medal not yet obtained loses the
    // glow of the one before.
    m_touchNode->removeAllChildren();
    const MedalInfo& medal = info();
    if (!medal.obtained)
        return;
    const Size area = m_touchNode->getContentSize();
    addMedalParticles(m_touchNode, std::to_string(medal.id), byScreen(1.3f, 2.6f),
                      {area.width / 2, area.height / 2});
}

void MedalCell::touchCallBack(RefObject* /*unused*/)
{
    m_rectSp->setVisible(false);
}

// The visible list area of the achievements window. It is null while another popup, or none, is
// the current one, and then ccTouchBegan takes no touch.
Node* MedalCell::getParentTouchNode()
{
    auto* window =
        dynamic_cast<AchievementNewView*>(PopupViewController::getInstance()->getCurrentPopupView());
    return window ? window->m_medalView->m_listNode.getObject() : nullptr;
}

bool MedalCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    Node* area = getParentTouchNode();
    // Shelves can be scrolled partly out of the list, so the touch must hit the list area as well
    // as the medal. The visibility test keeps the hidden places of a short shelf from answering.
    return area && isVisible() && isTouchInside(m_touchNode, touch) && isTouchInside(area, touch);
}

void MedalCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 10;
    if (movedDistance(touch) > dragDistance)
        return;
    const MedalInfo& medal = info();
    if (!medal.obtained)
    {
        const std::string giver = localText(CCCommonUtils::getPropById(medal.achievement, "type"));
        hint("137408", {giver});
        return;
    }
    if (m_type == MedalNewNode::own)
    {
        selectedMedalId = std::to_string(medal.id);
        // The notice also reaches this medal and hides its frame, so its own frame must be shown
        // after the post and not before.
        post(picked);
        m_rectSp->setVisible(true);
    }
    hint("137407", {medal.name});
}
