/*
 * Translates language codes into names and flags through one table, and builds two pickers on it.
 * MODLanguageView2 lays out the codes that the server offers in a scrolling grid; MODLanguageView
 * lays out the table itself, without Korean. Both fill their grids with MODLanguageViewCell. A
 * tapped cell saves its code, closes the popup and posts the code as a notice, and
 * chosenModeratorLanguage later reads the same saved entry back.
 */
#include "view/popup/settings/MODLanguageView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/settings/SettingsSection.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace
{
struct Language
{
    const char* code;
    // A second code under which the same entry is found.
    const char* otherCode;
    const char* name;
    const char* flag;
};
// The order of the entries is the order in which MODLanguageView shows them.
constexpr Language languages[] = {
    {"zh-Hans", "zh_CN", "简体中文", "CN"},
    {"zh-Hant", "zh_TW", "繁體中文", "TW"},
    {"ms", "id", "Indonesia", "ID"},
    {"ja", "", "日本語", "JP"},
    {"en", "", "English", "GbUs"},
    {"fr", "", "Français", "FR"},
    {"it", "", "Italiano", "IT"},
    {"de", "", "Deutsch", "DE"},
    {"ru", "", "Pусский", "RU"}, // with a Latin P
    {"ko", "", "한국어", "KR"},
    {"th", "", "ไทย", "TH"},
    {"pt", "", "Português", "BrPr"},
    {"es", "", "Español", "ES"},
    {"ar", "", "العربية", "AE"},
    {"tr", "", "Türkçe", "TR"},
    {"pl", "", "Polski", "PL"},
    {"nl", "", "Nederlands", "NL"},
};
// touchEvent writes under this key and chosenModeratorLanguage reads it, so the two must keep
// sharing it.
constexpr const char* savedLanguage = "usd_mod_language";

std::string flagOf(const Language& language)
{
    // The comparison goes through std::string because comparing two char pointers would compare
    // addresses. With the check on, "TW" becomes "CN" before changeChinaFlag sees it, and that
    // function has the last word on the name.
    const bool isReplaced = language.flag == std::string("TW") && CCCommonUtils::checkTaiWanFlag();
    return CCCommonUtils::changeChinaFlag(isReplaced ? "CN" : language.flag) + ".png";
}
} // namespace

std::string getStringByType(const std::string& code, int type)
{
    // Either code finds the entry: "zh_TW" and "zh-Hant" both give the second one. An empty code
    // finds none.
    const auto* language =
        std::ranges::find_if(languages, [&code](const Language& known)
                             { return !code.empty() && (code == known.code || code == known.otherCode); });
    if (language == std::end(languages))
        return "";
    return type == 1 ? language->name : type == 0 ? flagOf(*language) : "";
}

std::string chosenModeratorLanguage()
{
    return UserDefaults::shared()->getText(savedLanguage, "en");
}

// What the server offers

MODLanguageView2::MODLanguageView2() = default;

MODLanguageView2::~MODLanguageView2() = default;

MODLanguageView2* MODLanguageView2::create(ValueArray* languages)
{
    return createWith<MODLanguageView2>(&MODLanguageView2::init, languages);
}

bool MODLanguageView2::init(ValueArray* languages)
{
    if (!load("MODLanguageView2", OnPads::ownForm))
        return false;
    // The container takes the extra height first, then gives up the margin and moves down by as
    // much. Its height is read only after that, because the subtitle and the HD pictures are
    // placed from it.
    growDownward(m_container, getGrowth());
    const float margin = byScreen(40, 60);
    m_container->growBy(0, -margin);
    m_container->moveBy(0, -margin);
    const float top = m_container->getContentSize().height;
    m_scrollView = scrollIn(m_container);
    m_subTitle->setPositionY(top + byScreen(50, 100));
    if (isHD())
    {
        m_libBg->setPositionY(top + 122);
        m_upSpr->setPositionY(top);
    }
    m_subTitle->setString(localText("102910"));
    addText(*languages);
    addFires();
    return true;
}

/** Languages that don't fit a low window are found by scrolling. */
void MODLanguageView2::addText(const ValueArray& languages)
{
    const int columns = byScreen(4, 5);
    const float scale = byScreen(1, 2);
    const float lineHeight = SettingsSection::pictures.height * scale;
    Node* list = Node::create();
    int place = 0;
    for (const ValueDict* language : recordsOf(&languages))
    {
        Node* cell = MODLanguageViewCell::create(language->getText("lang"));
        cell->setScale(scale);
        cell->setPosition(static_cast<float>(place % columns) * SettingsSection::pictures.width * scale,
                          -static_cast<float>(place / columns) * lineHeight - byScreen(0, 150));
        list->addChild(cell);
        ++place;
    }
    // The casts come before the division so that a line only partly filled still counts: 9
    // languages in 4 columns make 3 lines, where whole numbers would give 2.
    const float lines = std::ceil(static_cast<float>(place) / static_cast<float>(columns));
    // The content is at least as high as the container, so a short list stands at the top as well.
    const float height = std::max(m_container->getContentSize().height, lines * lineHeight);
    list->setPosition(0, height - 150);
    m_scrollView->addChild(list);
    showFromTop(m_scrollView, height);
}

bool MODLanguageView2::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_container, m_subTitle, m_upSpr, m_libBg) ||
           ModeratorPanel::onAssignCCBMemberVariable(target, name, node);
}

// A language

MODLanguageViewCell* MODLanguageViewCell::create(const std::string& code)
{
    return createWith<MODLanguageViewCell>(&MODLanguageViewCell::init, code);
}

bool MODLanguageViewCell::init(const std::string& code)
{
    load("MODLanguageViewCell", 1);
    setData(code);
    return true;
}

void MODLanguageViewCell::setData(const std::string& code)
{
    // The code is kept as it was given, even if the table has no such entry, and is what
    // touchEvent saves. "zh_CN" from the server is not turned into "zh-Hans".
    m_code = code;
    show(getStringByType(code, 0), getStringByType(code, 1));
}

/** The panel that opened the list is back when the notice comes. */
void MODLanguageViewCell::touchEvent()
{
    // A local copy, because closing the popup may destroy this cell and m_code with it. Nothing
    // after that call may use a member.
    const std::string code = m_code;
    // The choice is saved before the notice goes out, so an observer that calls
    // chosenModeratorLanguage gets the new code.
    UserDefaults::shared()->setText(savedLanguage, code);
    UserDefaults::shared()->flush();
    PopupViewController::getInstance()->goBackPopupView();
    post(chosen, code);
}

// What the game knows

MODLanguageView* MODLanguageView::create()
{
    return createWith<MODLanguageView>(&MODLanguageView::init);
}

bool MODLanguageView::init()
{
    PopupBaseView::init();
    loadLayout(this, "MODLanguageView");
    setData();
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void MODLanguageView::setData()
{
    constexpr SettingsSection::Grid grid = SettingsSection::pictures;
    m_translationTitle->setString(localText("102910"));
    m_translationDes->setVisible(false);
    m_listNode->setPosition(-291, 82);
    int place = 0;
    for (const Language& language : languages)
    {
        // The skipped entry does not advance place, so the grid has no gap: "ko" would have been
        // at place 9, and "th" stands there instead.
        if (language.code == std::string("ko"))
            continue;
        Node* cell = MODLanguageViewCell::create(language.code);
        cell->setPosition(static_cast<float>(place % grid.columns) * grid.width,
                          -static_cast<float>(place / grid.columns) * grid.height);
        m_listNode->addChild(cell);
        ++place;
    }
    const auto last = static_cast<float>(grid.lastLine(place));
    // Each further line makes the background higher by grid.height, and the next statement raises
    // the whole popup by the same amount.
    m_listBG->setContentSize({m_listBG->getContentSize().width, last * grid.height + 182});
    m_totalNode->setPositionY((last - 1) * grid.height + 109);
}

bool MODLanguageView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_translationTitle, m_translationDes, m_listBG, m_listNode, m_totalNode);
}

// A touch on the list is refused here, which leaves it to the cells. One outside closes the popup
// and is claimed, so that with swallowing on it does not reach what lies below.
bool MODLanguageView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_listBG, touch))
        return false;
    closeSelf();
    return true;
}
