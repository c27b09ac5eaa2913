/*
 * Shows one alliance at a time from the list that ShakeController holds, with a button to apply
 * for it. init loads the layout first, since the figure, the button's shaking and the texts all
 * use nodes that the loading binds. initLayerInfo takes the last proposal off the shared list and
 * fills the labels; refesh calls it again on the open panel and slides the new content in. A press
 * on the button sends the application for the alliance shown at that moment, and the reply closes
 * the panel and passes that alliance's name on.
 */
#include "view/popup/alliance/QJAllianceShakeLayer.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/QJSkeletonAnimation.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/ShakeController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/files/CCFileUtils.h"
#include "model/NameAndPortrait.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr float clipWidth = 340;
constexpr float clipHeight = 50;
constexpr const char* tip[] = {"102386", "102387", "102388", "102389",
                               "102390", "102391", "102392", "102393"};

// The tag is joined on before the cut, so it shares the length limit with the name: "ABC" and
// "Wolves" give "(ABC) Wolves". Without a tag there are no brackets either.
std::string titleOf(const AllianceInfo& alliance)
{
    const std::string tag = alliance.abbr.empty() ? "" : "(" + alliance.abbr + ") ";
    return cutName(tag + alliance.name, 17, 1);
}
} // namespace

QJAllianceShakeLayer* QJAllianceShakeLayer::create()
{
    return createWith<QJAllianceShakeLayer>(&QJAllianceShakeLayer::init);
}

bool QJAllianceShakeLayer::init()
{
    PopupBaseView::init();
    useSheets(this, {7, 205});
    setIsHDPanel(true);
    loadLayout(this, "AllianceRecommendView");
    addFigure();
    // Four swings there and back take 0.8 seconds, then the button rests for 5. The two turns
    // cancel each other out, so the button doesn't drift however long this runs.
    RotateBy* turn = RotateBy::create(0.1f, 60);
    m_shakebtn->runAction(RepeatForever::create(Sequence::create(
        Repeat::create(Sequence::create(turn, RotateBy::create(0.1f, -60)), 4), DelayTime::create(5))));
    initLayerInfo();
    closeBeside(this, m_bg);
    return true;
}

void QJAllianceShakeLayer::addFigure()
{
    constexpr const char* skeleton = "Spine/Imperial/AllianceRecommendAni.json";
    constexpr const char* atlas = "Common/Common_511.atlas";
    // The figure is optional: if either file is absent, the panel opens without it.
    if (!CCFileUtils::shared()->isFileExist(skeleton) || !CCFileUtils::shared()->isFileExist(atlas))
        return;
    auto* figure = new QJSkeletonAnimation(skeleton, atlas, 1);
    // At the height of the background, the figure's origin lies on the panel's upper edge. The
    // animation is played once and not looped.
    figure->setPosition(0, m_bg->getContentSize().height);
    figure->setAnimation(0, "AllianceRecommendAni", false);
    m_bg->addChild(figure);
    // addChild has retained the figure, so giving up the reference from new leaves the parent as
    // its owner.
    figure->release();
}

bool QJAllianceShakeLayer::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameTxt, m_leaderTxt, m_allianceNumTxt, m_language, m_forceTxt, m_msg, m_bg,
                 m_allianceIcon, m_msgNode, m_shakebtn, m_okBtn, m_parentClipNode);
}

ControlHandler QJAllianceShakeLayer::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickOKBtn", &QJAllianceShakeLayer::onClickOKBtn)
        .does("onClickCloseBtn", &QJAllianceShakeLayer::onClickCloseBtn)
        .does("onClickShakeBtn", &QJAllianceShakeLayer::onClickShakeBtn);
}

// What it shows

void QJAllianceShakeLayer::initLayerInfo()
{
    // This is a reference to the controller's own list, so the pop_back below uses the proposal
    // up. With an empty list the method returns early and the panel keeps what it shows.
    std::vector<AllianceInfo>& proposals = ShakeController::getInstance()->m_alliances;
    if (proposals.empty())
        return;
    // The proposal is copied before pop_back destroys the original. m_alliance keeps the copy
    // alive, so the reference from new can go at once.
    m_alliance = new AllianceInfo(proposals.back());
    m_alliance->release();
    proposals.pop_back();

    const AllianceInfo& alliance = *m_alliance;
    m_nameTxt->setString(titleOf(alliance));
    m_leaderTxt->setString(alliance.leaderName.empty() ? "" : localText("115015", {alliance.leaderName}));
    m_allianceNumTxt->setString(std::to_string(alliance.curMember) + "/" +
                                std::to_string(alliance.maxMember));
    m_forceTxt->setString(CC_CMDITOAL(alliance.fightpower));
    showTip();
    // refesh comes here with the previous flag still in place, so that one is removed first.
    m_allianceIcon->removeAllChildren();
    m_allianceIcon->addChild(AllianceFlagPar::create(alliance.getAllianceIcon()), 0,
                             AllianceFlagPar::pictureTag);
    m_allianceIcon->moveBy(3, 0);
    m_language->setString(localText(alliance.language.empty() ? "115600" : alliance.language));
    CCCommonUtils::setButtonTitle(m_okBtn, localText(alliance.recruit > 0 ? "115020" : "115019"));
}

/** From the first one on that is too long, the tips run through a window. */
void QJAllianceShakeLayer::showTip()
{
    m_msg->setString(localText(tip[lrand48() % std::size(tip)]));
    // A tip of up to 340 units stays where the layout has it. Once the window exists, later tips
    // run through it whatever their width, and the early return keeps the ticking from being
    // started twice.
    if (m_clipNode || m_msg->getContentSize().width <= clipWidth)
        return;
    m_clipNode = CCClipNode::create(Size(clipWidth, clipHeight));
    // The window takes over the label's place, which has to be read before the label gets its new
    // position inside the window.
    m_clipNode->setAnchorPoint({0.5f, 0.5f});
    m_clipNode->setPosition(m_msg->getPosition());
    m_parentClipNode->addChild(m_clipNode);
    m_msg->removeFromParent();
    m_msg->setAnchorPoint({0, 0.5f});
    m_msg->setPosition(clipWidth / 2, clipHeight / 2);
    m_clipNode->addChild(m_msg);
    tickOnStage(this, &QJAllianceShakeLayer::onGameTick, 0.1f);
}

void QJAllianceShakeLayer::onGameTick(float /*seconds*/)
{
    // At 15 units each 0.1 seconds the text runs left at 150 a second. A tip 400 wide starts at
    // 170 and jumps back there once it has passed -570, which is on the 50th tick.
    const float x = m_msg->getPositionX() - 15;
    m_msg->setPositionX(x < -clipWidth / 2 - m_msg->getContentSize().width ? clipWidth / 2 : x);
}

void QJAllianceShakeLayer::refesh()
{
    initLayerInfo();
    // The start is relative to where the node stands, while the other two points are absolute: the
    // node overshoots to "beyond" in 0.3 seconds and settles on "to" in 0.1. Ending at a fixed
    // point also keeps the icon's shift by 3 in initLayerInfo from adding up.
    const auto slide = [](Node* node, const Point& from, const Point& beyond, const Point& to)
    {
        node->moveBy(from.x, from.y);
        node->runAction(Sequence::create(MoveTo::create(0.3f, beyond), MoveTo::create(0.1f, to)));
    };
    slide(m_msgNode.operator->(), {250, 0}, {-60, 0}, {0, 0});
    slide(m_allianceIcon.operator->(), {0, 250}, {210, 498}, {210, 558});
}

// Joining

void QJAllianceShakeLayer::onClickOKBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Null as long as no proposal has been shown; a press then sends nothing.
    m_asked = m_alliance;
    if (m_asked)
        request(this, new ApplyAllianceCommand(m_asked->uid))
            .disables(m_okBtn)
            .then(&QJAllianceShakeLayer::success);
}

void QJAllianceShakeLayer::success(ValueDict* /*params*/)
{
    closeSelf();
    AllianceManager::joinAllianceSuccess(m_asked->name);
}

void QJAllianceShakeLayer::onClickCloseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
