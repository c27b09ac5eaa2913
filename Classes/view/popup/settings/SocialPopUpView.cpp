/*
 * Shows a list of pages outside the game and opens one when its button is pressed. The row number
 * serves three ends: it is the index into the table of pages, the kind which the row remembers,
 * and the number in the key of its link. The view only builds the list; a row fills itself in
 * setData and looks up its link at the press.
 */
#include "view/popup/settings/SocialPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"

namespace
{
// The text is an id for localText and the icon a sprite's file name. An empty text belongs to the
// cafe, whose words setData supplies itself.
struct Page
{
    const char* text;
    const char* icon;
};
// The order matters: vk and cafe are positions in this table, and the link keys count the same
// way, so entry 3 goes with "k3". A page put in front of others would shift them all.
constexpr Page pages[] = {{"101265", "icon_facebook.png"}, {"101266", "icon_Twitter.png"},
                          {"101267", "icon_youtube.png"},  {"101297", "icon_vk_general.png"},
                          {"", "social_kr.png"},           {"101268", "icon_google.png"},
                          {"101269", "icon_337.png"}};
// The list takes its length from here, so 1 shows pages[0] alone. It must not exceed the 7
// entries, because setData indexes the table without a check.
constexpr int shownPages = 1; // the others are for versions of their own
constexpr int vk = 3;
constexpr int cafe = 4;

std::string language()
{
    return LocalController::shared()->getLanguageFileName();
}
} // namespace

// A page

SocialBtnCell* SocialBtnCell::create(int kind)
{
    return createWith<SocialBtnCell>(&SocialBtnCell::init, kind);
}

bool SocialBtnCell::init(int kind)
{
    loadLayout(this, "SocialBtnCell");
    const GlobalData* global = GlobalData::shared();
    // Either the channel or the platform is enough for the fixed Chinese caption; otherwise the
    // caption is localized.
    const bool isChinese = global->publishChannel == "cn1" || GlobalData::shared()->isXiaoMiPlatForm();
    CCCommonUtils::setButtonTitle(m_goBtn, isChinese ? "赞" : localText("101270"));
    setData(kind);
    return true;
}

// The kind must be an index into pages. The old icon is removed first, so a row can be filled
// again.
void SocialBtnCell::setData(int kind)
{
    m_kind = kind;
    m_icon->removeAllChildren();
    // Only Korean has words for this page; in other languages the description is left blank.
    if (kind == cafe)
        m_descTxt->setString(language() == "ko" ? "한국 유저 팬까페에 가입하세요！" : "");
    else
        m_descTxt->setString(localText(pages[kind].text));
    // Both must hold: kind 3 in another language keeps the icon from the table.
    const bool isRussian = kind == vk && language() == "ru";
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(
        CCLoadSprite::createSprite(isRussian ? "icon_vk_ru.png" : pages[kind].icon), 60));
}

bool SocialBtnCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_descTxt, m_icon, m_goBtn);
}

ControlHandler SocialBtnCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoBtnClick", &SocialBtnCell::onGoBtnClick);
}

void SocialBtnCell::onGoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The link is looked up at the press, not when the row is filled; kind 0 reads the entry "k0".
    const ValueDict* links = CCCommonUtils::castDict(
        LocalController::shared()->GameXMLManager()->getObjectByKey("community_pages"));
    CCDevice::updateVersion(links->getText("k" + std::to_string(m_kind)));
}

// The view

SocialPopUpView* SocialPopUpView::create()
{
    return createWith<SocialPopUpView>(&SocialPopUpView::init);
}

bool SocialPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "SocialView");
    setTitleName(localText("101264"));
    // The argument is evaluated first, so the background is stretched before the list node grows
    // by the result. The table is made in that node afterwards.
    growDownward(m_infoList, stretchBG(m_background));
    m_table = ListView::in(
        m_infoList, byScreen(Size(640, 110), Size(1536, 220)), [] { return shownPages; },
        [this](int i) { return m_table->cell<SocialBtnCell>(i); });
    m_table->reloadData();
    return true;
}

bool SocialPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_background, m_infoList);
}
