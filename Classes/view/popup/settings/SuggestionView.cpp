/*
 * Takes a text from the player and sends it as a SuggestionCommand. The page is laid out first,
 * then an edit field is put in it and a Draft is tied to the field. A press of the button checks
 * the text, hands it with the command to the draft and empties the field; onTaken is the callback
 * given along with it.
 */
#include "view/popup/settings/SuggestionView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCEditText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/SettingsCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "view/shapes/Draft.h"

SuggestionView* SuggestionView::create()
{
    return createWith<SuggestionView>(&SuggestionView::init);
}

bool SuggestionView::init()
{
    PopupBaseView::init();
    loadLayout(this, "SuggestionView");
    CCCommonUtils::setButtonTitle(m_sendBtn, localText("105302"));
    CCCommonUtils::setButtonTitleColor(m_sendBtn, {253, 187, 9});
    setTitleName(localText("105202"));
    m_titleName1->setString("");
    m_tips->setString(localText("105203"));

    // Measured before changeBGHeight alters the background, when the old height can still be read.
    // If the page is 1000 high and the background 800, the inner ground grows by 200 and the edit
    // node moves down by 200.
    const float added = getBGHeight() - m_BG->getContentSize().height;
    changeBGHeight(m_BG);
    m_infoBG->growBy(0, added);
    m_editNode->moveBy(0, -added);

    // A window 1136 high gives a field of 836. Its anchor is at half its height, so placing it at
    // y = 418 puts its lower edge at 0.
    const int height = static_cast<int>(Director::shared()->getWinSize().height - 300);
    m_editText = CCEditText::create({610, static_cast<float>(height)}, "queue_bg1.png", true, false);
    m_editText->setAnchorPoint({0, 0.5f});
    m_editText->setFontSize(24);
    m_editText->setMaxLength(1024);
    m_editText->setFontColor({122, 66, 0});
    m_editText->setReturnType(EditBox::returnSend);
    m_editText->setInputFlag(EditBox::flagSentenceCapitals);
    m_editText->setPosition(0, static_cast<float>(height / 2));
    m_infoNode->addChild(m_editText);
    m_draft = Draft::in(m_editText, "suggestion");
    m_draft->endsWithPage();
    return true;
}

bool SuggestionView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tips, m_titleName1, m_editNode, m_infoNode, m_sendBtn, m_BG, m_infoBG);
}

ControlHandler SuggestionView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onPostBtnClick", &SuggestionView::onPostBtnClick);
}

void SuggestionView::onPostBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string text = m_editText->getString();
    // Refuses an empty text, one of spaces only, and one equal to the localized text 105205. For "
    // a" the search finds position 2, so that text passes.
    if (text.find_first_not_of(' ') == std::string::npos || text == localText("105205"))
    {
        CCCommonUtils::flyText(localText("105206"));
        return;
    }
    // The text is a copy, so emptying the field afterwards does not touch what is being sent.
    m_draft->send(text, new SuggestionCommand(text), this, &SuggestionView::onTaken);
    m_editText->setString("");
}

/** Nobody is thanked over another page. */
void SuggestionView::onTaken(RefObject* /*result*/)
{
    if (isRunning())
        CCCommonUtils::flyText(localText("105204"));
}
