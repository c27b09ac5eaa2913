/*
 * Builds the mail that hands out the rewards when the world boss is over, as one scrolling column
 * of text, reward rows, collect button and share button. refreshContent clears the column and lets
 * each part add itself at m_cursor, which starts at 0 and goes down, so the order of the calls is
 * the order on the screen. The height that was used then lifts the column into the scroll view.
 * The same path runs for the first showing and after a rewardTaken notice, which is how rows turn
 * to their collected look.
 */
#include "view/popup/mail/WorldBossRewardMailView.h"

#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "view/popup/mail/LinkedText.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/ShownReward.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int rowHeight = 120;
constexpr Color3B collectedTint{90, 85, 81};

float windowWidth()
{
    return Director::shared()->getWinSize().width;
}

/** From "name,id,amount". */
ShownReward readReward(const std::string& entry)
{
    // Fewer than three fields give a default reward instead of a read past the end of the vector.
    const std::vector<std::string> fields = CCCommonUtils::splitString(entry, ",");
    if (fields.size() < 3)
        return {};
    const int type = RewardController::getInstance()->getTypeByName(fields[0]);
    // Just goods and generals keep the id from the text. For another type the second field is
    // dropped, so an entry with id 7 and amount 500 becomes id 0 and amount 500.
    const bool hasId = type == RewardController::goods || type == RewardController::general;
    return {type, hasId ? wholeOf(fields[1]) : 0, wholeOf(fields[2])};
}

// Generals are looked up by id in the common tables; the other types know their own name.
std::string nameOf(const ShownReward& reward)
{
    return reward.type == RewardController::general ? CCCommonUtils::getNameById(std::to_string(reward.id))
                                                    : reward.name();
}

std::string pictureOf(const ShownReward& reward)
{
    const std::string picture = reward.type == RewardController::general
                                    ? CCCommonUtils::getIcon(std::to_string(reward.id))
                                    : reward.picture();
    // A bare ".png" is an extension without a name, so it gets the placeholder just like an empty
    // text.
    return picture.empty() || picture == ".png" ? "no_iconFlag.png" : picture;
}

// Scales both directions alike, so the proportions stay: a sprite 188 wide becomes 94 wide at a
// scale of 0.5. The lower limit of 1 prevents a division by zero.
Sprite* asWideAs(float width, Sprite* sprite)
{
    sprite->setScale(width / std::max(1.f, sprite->getContentSize().width));
    return sprite;
}

/** An item or a general stands on the background of its quality. */
void addIcon(Node* row, const ShownReward& reward, const Point& place, bool isCollected)
{
    const ToolInfo* item = findTool(reward.id);
    // A reward that findTool does not know, or one that is neither an item nor a general, gets its
    // icon without a background.
    if (item && (reward.isItem() || reward.type == RewardController::general))
    {
        Sprite* background = CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(item->color)), 85);
        background->setPosition(place);
        row->addChild(background);
    }
    const std::string picture = pictureOf(reward);
    Sprite* icon =
        asWideAs(94, reward.isItem() ? CCLoadSprite::createSprite(picture, true, CCLoadSpriteType::goods)
                                     : CCLoadSprite::createSprite(picture));
    icon->setPosition(place);
    if (isCollected)
        icon->setColor(collectedTint);
    row->addChild(icon);
}

// Stacks frame, quality background and icon on the same point in that order, so the icon ends up
// on top. The row has its origin at the lower left, and its parts stand at fixed places to the
// right of and above it.
Node* createRewardRow(const ShownReward& reward, bool isCollected)
{
    const Point place(89, 49);
    Node* row = Node::create();
    Sprite* frame = asWideAs(98, CCLoadSprite::createSprite("icon_kuang.png"));
    frame->setPosition(place);
    row->addChild(frame);
    addIcon(row, reward, place, isCollected);

    const auto addLabel = [row](const std::string& text, float size, const Point& anchor, const Point& at)
    {
        CCLabelQJ* label = CCLabelQJ::create(text, size);
        label->setColor({214, 196, 172});
        label->setAnchorPoint(anchor);
        label->setPosition(at);
        row->addChild(label);
    };
    addLabel(nameOf(reward), 22, {0, 0.5f}, {154, 78});
    // Anchored at its right edge, so that a long amount grows to the left and still ends at x 500.
    addLabel(CC_CMDITOA(reward.amount), 20, {1, 0.5f}, {500, 14});
    return row;
}
} // namespace

WorldBossRewardMailView* WorldBossRewardMailView::create(MailInfo* mail)
{
    return createWith<WorldBossRewardMailView>(&WorldBossRewardMailView::init, mail);
}

bool WorldBossRewardMailView::init(MailInfo* mail)
{
    useSheets(this, {7, 8, 205, 502, 206});
    if (!initReader(mail, "WorldBossRewardMailView"))
        return false;
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    m_totalNode->setPositionX(window.width / 2);
    CCCommonUtils::setComPanelBack(m_backGround, 0);
    CCCommonUtils::setFourNailsToBack(m_backGround);
    // Stretches the container over what the window leaves free: with a window 1136 high and a
    // lower node of 100 it gains 1136 - 75 - 100 = 961. This comes before scrollIn puts the scroll
    // view into it.
    m_contentContainer->setContentSize(
        {window.width, m_contentContainer->getContentSize().height +
                           static_cast<int>(window.height - 75 - m_downNode->getContentSize().height)});
    // The panel leaves its place in the layout because refrehsReward puts it into the scrolling
    // column, and a node can have just one parent. A mail without rewards never shows it.
    m_rewardNode->removeFromParent(false);
    m_titleText->setFntFile("Arial_Bold.fnt");
    m_titleText->setString(plainLine(mail->title));
    m_battlePicNode->addChild(CCLoadSprite::createSprite("worldBossMail.png"));

    m_scrollView = scrollIn(m_contentContainer, 1);
    m_contentNode = Node::create();
    m_scrollView->addChild(m_contentNode);
    // The observer is set before showOrFetch, so a notice may come while the content is still
    // missing; refreshContent checks for that.
    observeOnStage(this, MailController::rewardTaken, &WorldBossRewardMailView::refreshContent);
    showOrFetch(true);
    return true;
}

bool WorldBossRewardMailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_totalNode, m_backGround, m_contentContainer, m_downNode, m_titleText, m_rewardNode,
                        m_listBG, m_battlePicNode);
}

void WorldBossRewardMailView::onEnter()
{
    MailReader::onEnter();
    setTitleName(plainLine(m_mail->fromName)); // which may have come with the content
}

// The content, each part below the last

void WorldBossRewardMailView::refreshView()
{
    refreshContent(nullptr);
}

void WorldBossRewardMailView::refreshContent(RefObject* /*object*/)
{
    // The parts below read the mail's contents, so nothing is built until these have been read.
    if (!m_mail->isReadContent)
        return;
    // Takes out the reward panel, the rows and the buttons alike; the parts then add themselves
    // anew from the top.
    m_contentNode->removeAllChildren();
    m_cursor = 0;
    addText();
    refrehsReward();
    addCollectButton();
    showShareBtn();
    // The parts hang from 0 downward, so lifting the node by the used height puts its lower edge
    // at 0. A text 200 high without reward or share button leaves the cursor at -210, and the node
    // goes to 210.
    const auto height = static_cast<float>(-m_cursor);
    m_contentNode->setPositionY(height);
    showFromTop(m_scrollView, height);
}

void WorldBossRewardMailView::addText()
{
    // A window 640 wide gives lines of 600: the text starts at x 10 and keeps a wider margin on
    // the right.
    const float width = std::trunc(windowWidth() - 20) - 20;
    CCRichLabelTTF* text = createLinkedText(m_mail->contents, {.width = width});
    // Anchored at the top left, so the text grows downward from 0 and its height can simply be
    // taken off the cursor.
    text->setAnchorPoint({0, 1});
    text->setPosition(10, 0);
    m_contentNode->addChild(text);
    m_cursor -= static_cast<int>(text->getContentSize().height);
}

void WorldBossRewardMailView::refrehsReward()
{
    const std::vector<std::string> entries = CCCommonUtils::splitString(m_mail->rewardId, "|");
    if (entries.empty())
        return;
    const float width = windowWidth();
    m_cursor -= 10;
    m_rewardNode->setPosition(width / 2, m_cursor);
    m_contentNode->addChild(m_rewardNode);
    const int rows = static_cast<int>(entries.size());
    // A single row fits the panel as the layout made it. Three rows need 120 * 2 + 220 = 460.
    if (rows > 1)
        m_listBG->setPreferredSize({width, static_cast<float>(rowHeight * (rows - 1) + 220)});
    // The first row has its origin 107 below the panel's position, and each further row lies 120
    // lower: a panel at -210 gives rows at -317, -437 and so on.
    int y = static_cast<int>(m_rewardNode->getPositionY() - 107);
    for (const std::string& entry : entries)
    {
        Node* row = createRewardRow(readReward(entry), m_mail->rewardStatus == 1);
        row->setPosition(0, y);
        // The rows are children of the column and not of the panel, so clearing the column removes
        // them too. They are added after the panel and are drawn over it.
        m_contentNode->addChild(row);
        y -= rowHeight;
    }
    // The cursor moves by the height of the background, which covers all the rows and its own
    // border.
    m_cursor -= static_cast<int>(m_listBG->getContentSize().height);
}

void WorldBossRewardMailView::addCollectButton()
{
    // This gap is left even when there is no button.
    m_cursor -= 10;
    if (m_mail->rewardId.empty())
        return;
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("Mail_btn03.png"));
    button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Mail_btn06.png"),
                                        ControlState::disabled);
    button->setPreferredSize({170, 64});
    button->setPressSound("ui_collect");
    button->addTargetWithActionForControlEvents(this, &WorldBossRewardMailView::onRewardClick,
                                                ControlEvent::touchUpInside);
    CCCommonUtils::setButtonTitle(button, localText("105572"));
    button->setEnabled(m_mail->rewardStatus == 0);
    // Half of the height of 64 below the cursor, so the top edge of the button touches it: a
    // cursor at -500 puts the centre at -532, and the next part starts at -564.
    button->setPosition(static_cast<int>(windowWidth()) / 2, m_cursor - 32);
    m_contentNode->addChild(button);
    m_cursor -= 64;
}

void WorldBossRewardMailView::showShareBtn()
{
    if (!m_mail->share)
        return;
    constexpr float iconScale = 0.7f;
    Node* holder = Node::create();
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    button->addTargetWithActionForControlEvents(this, &WorldBossRewardMailView::onShareBtnClick,
                                                ControlEvent::touchUpInside);
    Sprite* icon = CCLoadSprite::createSprite("facebook_icon.png");
    icon->setScale(iconScale);
    CCLabelQJ* label = CCLabelQJ::create(localText("110145"), 24.f);
    label->setAnchorPoint({0, 0.5f});

    const float iconWidth = icon->getContentSize().width * iconScale;
    // The width adds 25 of margin on both sides and 10 between icon and label. A label of 100 and
    // an icon of 40 give 200; the icon then stands at -55 and the label runs from -25 to 75, which
    // leaves 25 on the right.
    const float width = label->getShownSize().width + 10 + iconWidth + 50;
    button->setPreferredSize({width, 88});
    icon->setPositionX(-width / 2 + iconWidth / 2 + 25);
    label->setPositionX(icon->getPositionX() + iconWidth / 2 + 10);
    // The button goes in first, so that the icon and the label are drawn over it.
    for (Node* part : {static_cast<Node*>(button), static_cast<Node*>(icon), static_cast<Node*>(label)})
        holder->addChild(part);
    // Of 110 in all, 60 lie above the middle of the button and 50 below it, enough for its height
    // of 88.
    m_cursor -= 60;
    holder->setPosition(windowWidth() / 2, m_cursor);
    m_contentNode->addChild(holder);
    m_cursor -= 50;
}

// Handlers

void WorldBossRewardMailView::onRewardClick(RefObject* sender, unsigned /*event*/)
{
    if (PopupViewController::getInstance()->getPlayingInAnim())
        return;
    request(this, new MailGetRewardCommand(m_mail->uid, m_mail->type))
        .locks(dynamic_cast<Button*>(sender))
        .send();
}

void WorldBossRewardMailView::onShareBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    GlobalData* global = GlobalData::shared();
    const std::string picture = std::string(BuildSettings::imageUrl) + "/vrh/img/King_Feed_1.png";
    // An even number picks the text with the player's name and server, an odd one the plain text.
    // The title below follows the same choice, so that both belong together.
    const bool isEven = global->getRand(0, 10000) % 2 == 0;
    const std::string description =
        isEven
            ? textWithNames("110157", {global->playerInfo.name, std::to_string(global->playerInfo.serverId)})
            : localText("110158");
    FBUtilies::fbPublishFeedDialog("Varnhold", localText(isEven ? "110146" : "110147"), description, "",
                                   picture, 1, "");
}
