#include "view/popup/kingdom/CountryChooseFlagView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

static constexpr const char* banners[] = {
    "UN", "US", "KR", "GB", "RU", "ID", "TH", "AE", "VN", "TR", "FR", "IN", "DE", "TW", "IT", "CN", "CA",
    "ES", "PL", "PH", "MY", "BR", "AU", "RO", "NL", "EG", "IR", "BG", "SE", "HU", "BE", "AT", "RS", "CH",
    "HK", "HR", "SK", "UA", "MX", "FI", "PT", "LT", "ZA", "NZ", "GR", "DK", "CZ", "IL", "IE", "SG", "NO",
    "JP", "SI", "MM", "LV", "CL", "EE", "MK", "AZ", "AR", "SA", "YE", "KH", "CP", "BY", "PE", "BD", "KZ",
    "TN", "AL", "AM", "LI", "PA", "SY", "DZ", "KW", "VE", "BH", "LA", "LU", "EC", "UZ", "PK", "AO", "PS"};

// A banner

CountryFlagCell* CountryFlagCell::create(const std::string& code, bool isChosen, Node* touchArea)
{
    return createWith<CountryFlagCell>(&CountryFlagCell::init, code, isChosen, touchArea);
}

bool CountryFlagCell::init(const std::string& code, bool isChosen, Node* touchArea)
{
    if (const Node* root = CCBLoadFile("CountryFlagCell", this, this))
        setContentSize(root->getContentSize());
    setData(code, isChosen, touchArea);
    touchesOnStage(this, 0, Swallow::no);
    observeOnStage(this, chosen, &CountryFlagCell::clickHead);
    return true;
}

void CountryFlagCell::setData(const std::string& code, bool isChosen, Node* touchArea)
{
    m_code = code;
    m_touchArea = touchArea;
    m_head->removeAllChildren();
    m_flag = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(code + ".png"), 135, false);
    m_head->addChild(m_flag);
    m_selectNode->setVisible(isChosen);
}

bool CountryFlagCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_head", m_head)
        .as("m_selectNode", m_selectNode)
        .as("m_clickNode", m_clickNode)
        .as("m_nameTxt", m_nameTxt);
}

void CountryFlagCell::clickHead(RefObject* code)
{
    if (const auto* text = dynamic_cast<BoxedText*>(code))
        m_selectNode->setVisible(text->getValue() == m_code);
}

bool CountryFlagCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_clickNode, touch) && isTouchInside(m_touchArea, touch);
}

void CountryFlagCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_flag, touch))
        post(chosen, BoxedText::create(m_code));
}

// The choice

CountryChooseFlagView* CountryChooseFlagView::create()
{
    return createWith<CountryChooseFlagView>(&CountryChooseFlagView::init);
}

bool CountryChooseFlagView::init()
{
    if (!PopupBaseView::init())
        return false;
    setIsHDPanel(true);
    const Node* root = CCBLoadFile("CountryChooseFlagView", this, this);
    const bool isPad = CCCommonUtils::isIosAndroidPad();
    if (isPad)
    {
        setContentSize(Director::shared()->getWinSize());
    }
    else if (root)
    {
        setContentSize(root->getContentSize());
        const float growth = stretchBG(m_viewBg);
        growDownward(m_listContainer, growth);
        m_changeBtn->setPositionY(m_changeBtn->getPositionY() - growth);
    }
    CCCommonUtils::setButtonTitle(m_changeBtn, localText("confirm"));

    const bool hidesTwo = CCCommonUtils::checkTaiWanFlag();
    for (const std::string code : banners)
        if (!hidesTwo || (code != "TW" && code != "HK"))
            m_flags.push_back(code);
    m_grid = ListView::in(
        m_listContainer, isPad ? Size{360, 300} : Size{150, 125}, [this] { return m_flags.size(); },
        [this](int i) {
            return m_grid->cell<CountryFlagCell>(m_flags[i], m_flags[i] == m_selected,
                                                 m_listContainer.getObject());
        });
    m_grid->setColumns(4);
    m_grid->setTouchPriority(3);
    m_changeBtn->setEnabled(false);
    m_grid->reloadData();
    observeOnStage(this, CountryFlagCell::chosen, &CountryChooseFlagView::onPicClick);
    request(this, new KingdomBannerCommand).then(&CountryChooseFlagView::getFlagSuccess);
    return true;
}

bool CountryChooseFlagView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_listContainer", m_listContainer)
        .as("m_changeBtn", m_changeBtn)
        .as("m_viewBg", m_viewBg);
}

ControlHandler CountryChooseFlagView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeClick", &CountryChooseFlagView::onChangeClick);
}

void CountryChooseFlagView::onEnter()
{
    PopupBaseView::onEnter();
    setTitleName(localText("110091"), 0);
}

void CountryChooseFlagView::getFlagSuccess(ValueDict* reply)
{
    m_inUse = reply->getText("banner");
    if (!m_inUse.empty())
        post(CountryFlagCell::chosen, BoxedText::create(m_inUse));
}

void CountryChooseFlagView::onPicClick(RefObject* code)
{
    if (const auto* text = dynamic_cast<BoxedText*>(code))
        m_selected = text->getValue();
    m_changeBtn->setEnabled(!m_selected.empty() && m_selected != m_inUse);
}

void CountryChooseFlagView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    YesNoDialog::show(localText("110092"), VoidCallback::create(this, &CountryChooseFlagView::confirmFun));
}

void CountryChooseFlagView::confirmFun()
{
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::changeBanner);
    command->putParam("banner", m_selected);
    request(this, command).waitOnScreen().then(&CountryChooseFlagView::changeSuccess);
}

void CountryChooseFlagView::changeSuccess(RefObject* /*result*/)
{
    post(ManagerKingdomView::bannerChanged, BoxedText::create(m_selected));
    PopupViewController::getInstance()->goBackPopupView();
}
