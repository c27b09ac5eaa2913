/*
 * Presents a freshly forged piece: it spins in with particles, its properties are listed, and the
 * player can go to the view of its site. Entering the stage starts the opening timeline and the
 * piece's own animation, and leaving it may send a chat message to the alliance. Whether that
 * happens depends on the player's tick, kept in the user defaults, and on a switch with a least
 * colour from the global data. A tap beside the panel closes the view only once m_canClose is set.
 */
#include "view/popup/equipment/EquipFinishView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/VersionSwitch.h"
#include "Net/command/CountryChatCommand.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Layer.h"
#include "model/GlobalData.h"
#include "view/popup/equipment/EquipNewUseView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Sheets.h"

static constexpr const char* shareKey = "equip_finish_share";
static constexpr int iconSize = 120;

static std::string itemLine(const EquipmentInfo& info)
{
    return localText(info.name) + "   " + localText("102203") + " " + std::to_string(info.level);
}

EquipFinishView* EquipFinishView::create(int itemId)
{
    return createWith<EquipFinishView>(&EquipFinishView::init, itemId);
}

const EquipmentInfo& EquipFinishView::kind() const
{
    return EquipmentController::getInstance()->getKind(m_itemId);
}

bool EquipFinishView::init(int itemId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {305, 207, 306, 11}, {CCLoadSpriteType::equipment});
    // kind() looks the piece up by this id, so it is set before anything that shows the piece.
    m_itemId = itemId;
    loadLayout(this, "EquipFinishView", Director::shared()->getWinSize());
    // Both are held by the view, so they outlive the clearing of m_popNode in showPopParticle and
    // can be added anew.
    m_particleLayer = Layer::create();
    m_effectNode = Node::create();

    CCCommonUtils::setButtonTitle(m_gotoBtn, localText("119036"));
    setTitleName(localText("119012"));
    m_titleLabel->setString(localText("107502"));
    m_msgLabel->setString(localText("119035"));
    m_nameLabel->setString(itemLine(kind()));
    addPicture(m_iconNode);
    m_iconNode->setVisible(false); // the one that flies in stays
    for (size_t i = 0; i < m_msgLabels.size(); ++i)
    {
        // Properties are numbered from 1, the labels from 0.
        m_msgLabels[i]->setString(kind().propertyLine(static_cast<int>(i) + 1));
        m_msgLabels[i]->setMaxScaleXByWidth(520);
    }
    m_site = kind().site;
    m_isShare = UserDefaults::shared()->getBool(shareKey, true);
    m_checkBox->setVisible(m_isShare);
    m_shareLab->setString(localText("111661"));
    readShareSwitch();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

/** "switch|colour" */
void EquipFinishView::readShareSwitch()
{
    const auto parts = CCCommonUtils::splitString(GlobalData::shared()->equipFinishText, "|");
    // Hidden first, so that a text without exactly two parts leaves sharing off: announce checks
    // the visibility of this node.
    m_finishShareNode->setVisible(false);
    if (parts.size() != 2)
        return;
    m_shareMinColor = wholeOf(parts[1]);
    m_finishShareNode->setVisible(isOnForThisVersion(parts[0]));
}

void EquipFinishView::addPicture(Node* holder) const
{
    addOnGround(holder, kind().color, iconSize,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(m_itemId)), true,
                                           CCLoadSpriteType::equipment));
}

bool EquipFinishView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The layout names the labels one by one, the code keeps them in an array.
    auto& [first, second, third, fourth] = m_msgLabels;
    return bindMembers(this, target, name, node)
        .MEMBERS(m_gotoBtn, m_iconNode, m_touchNode, m_popNode, m_finishShareNode, m_titleLabel, m_msgLabel,
                 m_nameLabel)
        .as("m_msg1Label", first)
        .as("m_msg2Label", second)
        .as("m_msg3Label", third)
        .as("m_msg4Label", fourth)
        .MEMBERS(m_shareLab, m_checkBox);
}

ControlHandler EquipFinishView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickGoToBtn", &EquipFinishView::onClickGoToBtn);
}

// On and off the stage

void EquipFinishView::onEnter()
{
    PopupBaseView::onEnter();
    // setCurPopType has to be called before the view enters the stage, as this value selects the
    // timeline. With the fade the view can be closed at once, otherwise only when the opening has
    // ended.
    const bool fades = m_curPopType == 1;
    m_canClose = fades;
    if (fades)
        playTimeline("FadeIn");
    else
        playTimeline("Open", &EquipFinishView::animationFunc);
    showPopParticle();
}

void EquipFinishView::animationFunc()
{
    AnimationManager* timelines = getAnimationManager();
    // The callback does not say which timeline ended, so the name is asked for.
    if (!timelines || timelines->getLastCompletedSequenceName() != "Open")
        return;
    timelines->setAnimationCompletedCallback(nullptr, {});
    m_canClose = true;
}

void EquipFinishView::onExit()
{
    // Runs whenever the view leaves the stage, also when the go-to button removes all popups.
    announce();
    PopupBaseView::onExit();
}

/** To the alliance, if the player wants it and the piece is worth it. */
void EquipFinishView::announce() const
{
    constexpr int forgedPost = 7;
    constexpr const char* textId = "111660";
    // With a least colour of 2, a piece of colour 1 is kept quiet and one of colour 2 is told.
    if (!m_isShare || !m_finishShareNode->isVisible() || kind().color < m_shareMinColor ||
        player().allianceInfo.uid.empty())
        return;
    LOG_INFO("equipId---m_itemId :%d", m_itemId);
    const std::string line = itemLine(kind());
    ValueArray* arguments = ValueArray::create();
    arguments->add(line);
    auto* command =
        new CountryChatCommand("al.msg", localText(textId, {line}), forgedPost, "", textId, arguments);
    command->putParam("equipId", std::to_string(m_itemId));
    // Gives the command away, so it must not be used after this.
    command->sendAndRelease();
}

// The piece flies in

void EquipFinishView::showPopParticle()
{
    m_particleBatches.clear();
    m_popNode->removeAllChildren();
    m_popNode->addChild(m_particleLayer);
    m_popNode->addChild(m_effectNode);
    playBombEff();
}

void EquipFinishView::playBombEff()
{
    m_effectNode->removeAllChildren();
    Sprite* box = CCLoadSprite::createSprite("Lord_icon_box.png");
    box->setScale(1.4f);
    m_effectNode->addChild(box);
    addPicture(m_effectNode);
    m_effectNode->setScale(0);
    // One turn takes 0.2 seconds and three take 0.6, just as long as the growing. The last step
    // sets the angle back to 0, so that the next turn starts afresh.
    auto* turn =
        Sequence::create(RotateTo::create(0.1f, 180), RotateTo::create(0.1f, 360), RotateTo::create(0, 0));
    // After the 0.6 seconds the particles start, the piece stays large for 1 second and then
    // shrinks to its normal size in 0.2.
    m_effectNode->runAction(
        Sequence::create(Spawn::create(Repeat::create(turn, 3), ScaleTo::create(0.6f, 1.5f)),
                         VoidCallback::create(this, &EquipFinishView::playParticle), DelayTime::create(1),
                         ScaleTo::create(0.2f, 1)));
}

void EquipFinishView::playParticle()
{
    static constexpr Color4F colours[] = {{1, 1, 1, 1}, {0, 1, 0, 1},    {0, 1, 1, 1},
                                          {1, 0, 1, 1}, {1, 0.5f, 0, 1}, {1, 1, 0, 1}};
    const int colour = kind().color;
    for (int i = 1; i <= 3; ++i)
    {
        auto* particle = ParticleController::createParticle("MallBag_" + std::to_string(i));
        // A colour outside the table leaves the particle as it was loaded.
        if (particle && colour >= 0 && colour < static_cast<int>(std::size(colours)))
            particle->setStartColor(colours[colour]);
        m_particleBatches.add(particle, m_particleLayer);
    }
}

// Touches

bool EquipFinishView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Takes the touch, as its end is what closes the view or flips the tick.
    return true;
}

void EquipFinishView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch) && m_canClose)
        return closeSelf();
    if (!isTouchInside(m_checkBox, touch)) // also while it is hidden
        return;
    m_isShare = !m_isShare;
    UserDefaults::shared()->setBool(shareKey, m_isShare);
    m_checkBox->setVisible(m_isShare);
}

void EquipFinishView::onClickGoToBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_curPopType == m_site)
        return closeSelf();
    // Copied because removing all popups may destroy this view.
    const int site = m_site;
    auto* popups = PopupViewController::getInstance();
    popups->removeAllPopupView();
    popups->addPopupInView(EquipNewUseView::create(site, 0));
}
