/*
 * Fills a tip with a message from the first waiting newcomer and answers its button. init() copies
 * that newcomer, loads the layout and then sets texts and pictures. The copy's message type picks
 * the wording and later decides what the button does.
 */
#include "view/popup/alliance/AllianceNewPlayerTalkUI.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/PlayerTexts.h"

namespace
{
// One random index serves both tables, so they must keep the same length.
constexpr const char* tipmsg1[] = {"7100151", "7100152", "7100153", "7100154", "7100155"};
constexpr const char* tipmsg2[] = {"7100156", "7100157", "7100158", "7100159", "7100160"};
constexpr int greeting = 1; // kinds of messages
constexpr int chat = 2;
} // namespace

AllianceNewPlayerTalkUI* AllianceNewPlayerTalkUI::create()
{
    return createWith<AllianceNewPlayerTalkUI>(&AllianceNewPlayerTalkUI::init);
}

bool AllianceNewPlayerTalkUI::init()
{
    const auto& newcomers = GlobalData::shared()->allianceNewPlayers;
    // front() is undefined on an empty list, so this test has to come first.
    if (newcomers.empty())
        return false;
    // Copied, since the button needs the uid and message type later, when the shared list may have
    // changed.
    m_newcomer = newcomers.front();
    load();
    m_allianceLabel->setString(plainLine(m_newcomer.name));
    const int line = CCMathUtils::getRandomInt(0, std::size(tipmsg1) - 1);
    m_infoLabel->setString(localText(m_newcomer.msgType == greeting ? tipmsg1[line] : tipmsg2[line],
                                     {AllianceInfo::own().name}));
    m_talkBtnTileLabel->setString(localText("7100161"));
    // Without a picture version this picture stays, and init() still succeeds.
    showPicture("g007", 90);
    if (m_newcomer.picVer.empty())
        return true;
    showPortrait(CCCommonUtils::getCustomPicUrl(m_newcomer.uid, wholeOf(m_newcomer.picVer)), 102);
    m_nameLabel->setString(m_newcomer.name);
    return true;
}

void AllianceNewPlayerTalkUI::onJoinBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_newcomer.msgType == chat)
        return UIComponent::getInstance()->openChatView();
    (new AllianceNewPlayerTalk(m_newcomer.uid))->sendAndRelease();
    // Comes last, since leaving the parent may destroy this node along with m_newcomer.
    removeFromParent();
}
