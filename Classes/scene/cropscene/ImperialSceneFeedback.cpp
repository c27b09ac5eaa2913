/*
 * Builds the help board and keeps its bubble going with three timers that hand over to each other.
 * onShowHTPAnim adds a letter per tick, onShowHTPAgainAnim hides the bubble once the text has
 * stood for the reading time, and onShowHTPAgainLaterAnim starts the typing again after the
 * silence. m_unreadCount, read once while the board is built, decides between text and mail icon
 * and sets the bubble's width.
 */
#include "Ext/CCAniNode.h"
#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Ext/Utf8Utils.h"
#include "controller/LocalController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"

// The board where the player finds help: its bubble types how the game is played, again and again.

namespace
{
constexpr int feedbackBoard = 9990004;
constexpr float typingInterval = 0.2f;
constexpr float readingTime = 2;
constexpr float silence = 10;

std::string howToPlay()
{
    return localText("101230") + localText("101231");
}

/** The bubble is a mirrored picture that is as wide as the language needs. */
float bubbleScale(int unreadAnswers)
{
    const std::string language = LocalController::shared()->getLanguageFileName();
    // Comes before the languages, because the bubble then holds the mail icon and not the text.
    if (unreadAnswers > 0)
        return -0.9f;
    if (language == "id" || language == "ru")
        return -1.6f;
    return language == "zh_CN" || language == "zh_TW" ? -0.8f : -1.5f;
}
} // namespace

void ImperialScene::initFeedbackBoard()
{
    // Without this node there is no board, and the timers are not started either.
    if (!m_desNode1)
        return;
    const Point place = m_desNode1->getPosition();
    const int z = m_desNode1->getZOrder();
    m_desBuild = SpeBuild::create(feedbackBoard);
    if (m_desBuild)
    {
        m_desNode1->addChild(m_desBuild);
        m_desBuild->setNamePos(static_cast<int>(place.x + 7), static_cast<int>(place.y + 75), m_effectLayer,
                               m_wallBatchNode, m_buildBatchNode, z, nullptr);
    }

    const auto add = [this, z](Sprite* sprite, const Point& position, int layer)
    {
        sprite->setPosition(position);
        // Pieces of a node with a higher z stay above those of a lower one as long as layer is
        // below 1000: z 12 with layer 6 gives 12006, z 13 starts at 13000.
        m_buildBatchNode->addChild(sprite, z * 1000 + layer);
        return sprite;
    };
    const Point middle = place + Point(0, 80);
    m_feedbackSprite = add(CCLoadSprite::createSprite("feedback_head.png"), middle, 6);
    m_feedbackSprite->setScale(bubbleScale(0), 0.6f);
    m_feedbackBubbleTail = add(CCLoadSprite::createSprite("feedback_head1.png"), place + Point(0, 40), 7);
    m_feedbackBubbleTail->setScaleX(-1);
    m_desNode1->setContentSize({150, 150});

    // Begins with the whole text, so the first tick finds it complete and starts over with one
    // letter.
    m_feedbackLabel = CCLabelQJ::create(howToPlay());
    m_feedbackLabel->setColor({108, 58, 25});
    m_feedbackLabel->setAnchorPoint({0.5f, 0.5f});
    m_feedbackLabel->setPosition(middle);
    m_cloudLayer->addChild(m_feedbackLabel);

    m_mailIcon = add(CCLoadSprite::createSprite("icon_op_mail.png"), middle, 7);
    m_mailIcon->setScale(1.2f);
    m_mailIcon->runAction(
        RepeatForever::create(Sequence::create(ScaleTo::create(0.8f, 1.3f), ScaleTo::create(1, 1))));
    m_mailIcon->setVisible(false);

    // Dropped first, so that building the board again starts the typing timer afresh.
    unschedule(&ImperialScene::onShowHTPAnim);
    schedule(&ImperialScene::onShowHTPAnim, typingInterval);
    m_unreadCount = HelpshiftGlintbox::getNotificationCount();
    // The bubble was scaled for text above, before the count was known.
    if (m_unreadCount > 0)
        m_feedbackSprite->setScaleX(bubbleScale(m_unreadCount));
    if (auto* board = dynamic_cast<CCAniNode*>(static_cast<Node*>(m_desBuild.getObject())))
        board->playTimeline("Default");
}

void ImperialScene::showFeedbackBubble(bool show)
{
    m_feedbackSprite->setVisible(show);
    m_feedbackBubbleTail->setVisible(show);
    // While the bubble shows, either the icon or the text is visible, never both.
    m_mailIcon->setVisible(show && m_unreadCount > 0);
    m_feedbackLabel->setVisible(show && m_unreadCount <= 0);
}

/** One more letter. */
void ImperialScene::onShowHTPAnim(float /*unused*/)
{
    if (!m_feedbackLabel)
        return;
    showFeedbackBubble(true);
    m_feedbackSprite->setScaleX(bubbleScale(m_unreadCount));

    const std::string full = howToPlay();
    // Counted in characters and not in bytes, like the cut below, so a letter of several bytes is
    // never split.
    const int length = Utf8Utils::strlen(full.c_str());
    const int shown = Utf8Utils::strlen(m_feedbackLabel->getString());
    // This tick adds the last letter. With a length of 5 and 4 shown, typing stops, the reading
    // time starts and the line below still sets all 5. In the next round 5 equals the length, so
    // it begins with 1.
    if (length == shown + 1)
    {
        unschedule(&ImperialScene::onShowHTPAnim);
        schedule(&ImperialScene::onShowHTPAgainAnim, readingTime);
    }
    // In Russian the text stands there as a whole.
    if (LocalController::shared()->getLanguageFileName() != "ru")
        m_feedbackLabel->setString(Utf8Utils::utf8sub(full.c_str(), 0, shown == length ? 1 : shown + 1));
}

void ImperialScene::onShowHTPAgainAnim(float /*unused*/)
{
    // Scheduled calls repeat, so this one removes itself to run once per round. The silence timer
    // is dropped as well, so that its 10 seconds count from now.
    unschedule(&ImperialScene::onShowHTPAgainAnim);
    unschedule(&ImperialScene::onShowHTPAgainLaterAnim);
    schedule(&ImperialScene::onShowHTPAgainLaterAnim, silence);
    showFeedbackBubble(false);
}

void ImperialScene::onShowHTPAgainLaterAnim(float /*unused*/)
{
    // The silence timer is not stopped here; onShowHTPAgainAnim does that before it sets it anew.
    schedule(&ImperialScene::onShowHTPAnim, typingInterval);
}
