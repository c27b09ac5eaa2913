/*
 * Runs the panel from which a player writes to a moderator. The layout is loaded first, then its
 * texts are filled in, the flag of the saved language is drawn and the server is asked which
 * languages moderators speak. That reply is kept until the language button is tapped and becomes
 * the content of the list it opens. A choice made there comes back as a notice that changes the
 * flag. The mail button sends the saved language to the server and opens a dialog with the
 * moderator whom the reply names.
 */
#include "view/popup/settings/MODContactView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Ext/ScalarIn.h"
#include "Ext/YCServiceGlintbox.h"
#include "Net/command/ModeratorCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/settings/IntroPopUpView.h"
#include "view/popup/settings/MODLanguageView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

MODContactView::MODContactView() = default;

MODContactView::~MODContactView() = default;

MODContactView* MODContactView::create()
{
    return createWith<MODContactView>(&MODContactView::init);
}

bool MODContactView::init()
{
    // Loading binds the buttons and labels used below, so a failed load must end init before any
    // of them is touched.
    if (!load("MODContactView", OnPads::ownForm))
        return false;
    setTitleName(localText("132000"));
    CCCommonUtils::setButtonTitle(m_contactBtn, localText("132001"));
    CCCommonUtils::setButtonTitle(m_howToBtn, localText("132003"));
    CCCommonUtils::setButtonTitle(m_mailBtn, localText("132035"));
    if (CCCommonUtils::isShowFlagForChinese())
        showFlag(chosenModeratorLanguage());
    m_introText->setString(localText("132002"));
    // The notice carries the chosen code itself, so changeFlagIcon can draw the flag without
    // reading the saved choice again.
    observeOnStage(this, MODLanguageViewCell::chosen, &MODContactView::changeFlagIcon);
    getMODLanguageFromSever();
    return true;
}

bool MODContactView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The names listed here are tried first; a name that is not among them goes on to
    // ModeratorPanel, which binds its own.
    return bindMembers(this, target, name, node)
               .MEMBERS(m_contactBtn, m_howToBtn, m_mailBtn, m_introText, m_lanNode) ||
           ModeratorPanel::onAssignCCBMemberVariable(target, name, node);
}

ControlHandler MODContactView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickSendMail", &MODContactView::onClickSendMail)
        .does("onClickIntro", &MODContactView::onClickIntro)
        .does("onClickLanBtn", &MODContactView::onClickLanBtn)
        .does("onClickMailBtn", &MODContactView::onClickMailBtn);
}

// The language

void MODContactView::getMODLanguageFromSever()
{
    request(this, new MODLanGetCommand).then(&MODContactView::getMODLanguageFromSeverBack);
}

void MODContactView::getMODLanguageFromSeverBack(ValueDict* reply)
{
    // A reply without "langlist" leaves the former list in place instead of clearing it.
    if (ValueArray* languages = reply->getArray("langlist"))
        m_languages = languages;
}

void MODContactView::onClickLanBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The list is null until the reply arrives, and MODLanguageView2 dereferences what it is
    // given, so null must not get through. An empty list opens nothing either.
    if (m_languages && m_languages->count() > 0)
        openPanel(MODLanguageView2::create(m_languages));
}

void MODContactView::changeFlagIcon(RefObject* code)
{
    // A notice without a code leaves the flag as it is.
    if (code)
        showFlag(textIn(code));
}

void MODContactView::showFlag(const std::string& code)
{
    constexpr float widest = 111;
    Sprite* flag = CCLoadSprite::createSprite(getStringByType(code, 0));
    const bool isWide = flag->getContentSize().width > widest;
    // HD is tested first and gives 2 whatever the width. Elsewhere a flag 150 wide is drawn at 150
    // * 0.6776, about 102, while one of exactly 111 does not count as wide and is drawn at 111 *
    // 0.88, about 98.
    flag->setScale(isHD() ? 2 : isWide ? 0.6776f : 0.88f);
    // The former flag goes first, or flags would pile up with each choice.
    m_lanNode->removeAllChildren();
    m_lanNode->addChild(flag);
}

// The buttons

void MODContactView::onClickSendMail(RefObject* /*sender*/, unsigned /*event*/)
{
    // The language is read at the tap, so the latest saved choice is sent, or "en" if there has
    // been none.
    request(this, new MODCommand(chosenModeratorLanguage())).then(&MODContactView::onGetModDataBack);
}

void MODContactView::onGetModDataBack(ValueDict* moderator)
{
    constexpr int moderatorMail = 23;
    MailController::getInstance()->openMailDialogViewFirst(
        moderator->getText("name"), moderator->getText("uid"), moderator->getText("lang"), moderatorMail);
}

void MODContactView::onClickIntro(RefObject* /*sender*/, unsigned /*event*/)
{
    // At main city level 9 the player gets only the hint; from level 10 on the introduction opens.
    constexpr int firstLevel = 10;
    if (FunBuildController::getInstance()->getMainCityLv() < firstLevel)
        hint("132034");
    else
        openPanel(IntroPopUpView::create());
}

void MODContactView::onClickMailBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const GlobalData* data = GlobalData::shared();
    const PlayerInfo& player = data->playerInfo;
    YCServiceGlintbox::show(player.name, player.pic, player.uid, 1, data->parseRegisterId, "1");
    HelpshiftGlintbox::showConversation();
}
