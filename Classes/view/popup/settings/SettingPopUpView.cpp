/*
 * Shows the settings as a grid of pictures and carries out what a tap on one means. The table
 * entries holds a label, a picture, an action and a condition for each SettingCell::Kind.
 * SettingPopUpView puts the kinds whose condition holds into m_kinds, and its list turns each
 * position there into a cell. A tap goes from ccTouchBegan and ccTouchEnded to touchEvent, which
 * calls the entry's action or, for music and effects, flips a saved switch. A timer keeps the line
 * with the time up to date.
 */
#include "view/popup/settings/SettingPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Ext/YCServiceGlintbox.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/battle/BattleManager.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/popup/friends/SearchView.h"
#include "view/popup/settings/CDkeyPopUpView.h"
#include "view/popup/settings/ChangeServeView.h"
#include "view/popup/settings/FlagSettingView.h"
#include "view/popup/settings/HowToPlayView.h"
#include "view/popup/settings/InnerSettingView.h"
#include "view/popup/settings/LanguageSettingView.h"
#include "view/popup/settings/LoginServiceView.h"
#include "view/popup/settings/MODContactView.h"
#include "view/popup/settings/MODLanguageView.h"
#include "view/popup/settings/MODView.h"
#include "view/popup/settings/PushSettingView.h"
#include "view/popup/settings/SetAccountView.h"
#include "view/popup/settings/ShieldUnlockPopUpView.h"
#include "view/popup/settings/SocialPopUpView.h"
#include "view/popup/settings/SuggestionView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// iconOf and toggle read both keys with true as the default, so the picture and the next tap agree
// even when nothing has been saved yet.
constexpr const char* musicKey = "isBGMusicOn";
constexpr const char* effectsKey = "isEffectOn";
constexpr const char* guideName = "Set_bangding";

bool isMaster()
{
    return player().gmFlag == 1;
}

// What a tap does

template <class View>
void open()
{
    openPanel(View::create());
}
template <class View>
void openCentred()
{
    openPopup(View::create());
}

/** The shell knows the community's page. */
void openCommunity()
{
    CCDevice::updateVersion("");
}

void openAccount()
{
    open<SetAccountView>();
    tellGuide(guideName);
}

void openModerators()
{
    // iconOf and labelOf ask isMOD() too, so that picture, label and action change together.
    player().isMOD() ? open<MODView>() : open<MODContactView>();
}

void openForum()
{
    // With the switch off a tap does nothing; showIcon greys the picture by the same switch.
    if (GlobalData::shared()->settingsSwitch1)
        ChatServiceGlintbox::showForumFrom2dx(nullptr);
}

void openTerms()
{
    CCCommonUtils::showHelpShiftSingleFAQ("45212");
}

void openService()
{
    YCServiceGlintbox::show(player().name, player().getPic(), player().uid, 1,
                            GlobalData::shared()->parseRegisterId, "1");
}

// Who sees it

bool always()
{
    return true;
}
// The code is a template argument so that each language yields a plain function, which is what
// Entry::isListed can hold. A string literal can't be such an argument, hence the named constants
// below.
template <const char* const& code>
bool speaks()
{
    return LocalController::shared()->getLanguageFileName() == code;
}
constexpr const char* japanese = "ja";
constexpr const char* korean = "ko";

bool hasSite()
{
    const std::string& channel = GlobalData::shared()->publishChannel;
    return GlobalData::shared()->isXiaoMiPlatForm() && channel != "cn_nearme" && channel != "cn_am" &&
           channel != "cn_ewan";
}

// Both actions are plain function pointers: a lambda fits only as long as it captures nothing.
struct Entry
{
    const char* label; // a text's id, or the text itself
    const char* icon;  // "" for one that follows from the player, or none
    // Null for music and effects, which touchEvent has to handle before it calls this.
    void (*tap)();
    bool (*isListed)(); // null: never
};

/** By kind. */
const Entry entries[] = {
    {"105253", "", openAccount, [] { return !GlobalData::shared()->cantSwtichAccount(); }},
    {"102910", "", open<LanguageSettingView>, [] { return !GlobalData::shared()->isXiaoMiPlatForm(); }},
    {"101216", "icon_help.png", [] { HelpshiftGlintbox::showFAQs(); }, always},
    {"101217", "setconfig_push_pic.png", open<PushSettingView>, always},
    {"101343", "icon_gear.png", open<InnerSettingView>, always},
    {"105243", "", nullptr, nullptr},
    {"105247", "", nullptr, nullptr},
    {"105075", "invite_icon.png", open<InviteForGiftView>, nullptr},
    {"113907", "search_icon.png", open<SearchView>, always},
    {"132000", "contact-mod.png", openModerators, nullptr},
    {"101264", "fans_event_icon.png", open<SocialPopUpView>, nullptr},
    {"101219", "block.png", open<ShieldUnlockPopUpView>, always},
    {"101271", "cd_key_icon.png", openCentred<CDkeyPopUpView>, always},
    {"105329", "settingForum_btn.png", openForum, nullptr},
    {"4100008", "icon_clause.png", openTerms, nullptr},
    {"Lobi", "Setting_Lobi_btn.png", openCommunity, speaks<japanese>},
    {"VK", "icon_vk_general.png", openCommunity, nullptr},
    {"4100010", "weibo.png", openCommunity, nullptr},
    {"官网", "fans_event_icon.png", openCommunity, hasSite},
    {"공략카페", "fans_ko_icon.png", openCommunity, speaks<korean>},
    {"7000085", "", open<FlagSettingView>, nullptr},
    {"3000002", "guidePlayerIcon.png", openService, nullptr},
    {"101204", "", open<SuggestionView>, nullptr},
    {"105253", "", [] { openPanel(LoginServiceView::create(3)); }, nullptr},
    {"battle", "", [] { BattleManager::shared()->requestBattleInfo(0, 0, 0); }, nullptr},
    {"101216", "", openCentred<HowToPlayView>, nullptr},
    {"ChangeServer", "", open<ChangeServeView>,
     [] { return LocalController::shared()->getDebugConfig()->open_gm_setting; }},
    {"GMChangeServer", "", open<ChangeServeGMView>, isMaster},
};
// A kind is the index of its row, so the enum and the table have to change together. This catches
// a row too few or too many, but not two rows in the wrong order.
static_assert(std::size(entries) == SettingCell::kindCount);

// Pictures that follow from the player

const char* accountIcon()
{
    const std::string& channel = GlobalData::shared()->publishChannel;
    return channel == "market_global" ? "facebook_icon2.png"
           : channel == "AppStore"    ? "icon_game-center.png"
           : channel == "cn1"         ? "icon_facebookweibo.png"
                                      : "icon_facebook2.png";
}

std::string languageIcon()
{
    const std::string code = LocalController::shared()->getLanguageFileName();
    const std::string icon = LanguageSettingView::getLanguageIconByType(code);
    if (icon.empty()) // the device's own language may be none of those on offer
        return getStringByType(code, 0);
    // The icon's name comes without its ending: "TW" becomes "CN.png" if checkTaiWanFlag() holds
    // and "TW.png" if not.
    return (icon == "TW" && CCCommonUtils::checkTaiWanFlag() ? "CN" : icon) + ".png";
}

// An empty result means no picture, and showIcon then leaves the background bare.
std::string iconOf(int kind)
{
    const auto isOn = [](const char* key) { return UserDefaults::shared()->getBool(key, true); };
    switch (kind)
    {
    case SettingCell::account:
        return accountIcon();
    case SettingCell::language:
        return languageIcon();
    case SettingCell::music:
        return isOn(musicKey) ? "music.png" : "musicoff.png";
    case SettingCell::effects:
        return isOn(effectsKey) ? "sound.png" : "soundoff.png";
    case SettingCell::moderators:
        return player().isMOD() ? "mange-mod.png" : entries[kind].icon;
    case SettingCell::flag:
        return player().getFlagIcon();
    default:
        return entries[kind].icon;
    }
}

std::string labelOf(int kind)
{
    if (kind == SettingCell::moderators && player().isMOD())
        return localText("132005");
    const std::string label = entries[kind].label;
    // A leading digit marks a text's id: "105243" is looked up, "VK" is shown as it is. The cast
    // is needed because some labels begin with a byte beyond ASCII, which may be negative as a
    // char, and std::isdigit is undefined for such values.
    return std::isdigit(static_cast<unsigned char>(label[0])) ? localText(label) : label;
}
} // namespace

// An entry

SettingCell* SettingCell::create(int kind)
{
    return createWith<SettingCell>(&SettingCell::init, kind);
}

bool SettingCell::init(int kind)
{
    loadLayout(this, "SettingCell");
    m_HintNode->setVisible(false);
    // The list doesn't ask for these kinds, as their isListed is null; this holds back any other
    // caller of create unless the player is a master.
    if (kind >= suggestion && kind <= howToPlay && !isMaster())
        return false;
    setData(kind);
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

// Can be called again with another kind, since label and picture both follow from m_kind. It has
// to be set before showIcon, which reads it.
void SettingCell::setData(int kind)
{
    m_kind = kind;
    m_itemName->setString(labelOf(kind));
    showIcon();
}

void SettingCell::showIcon()
{
    // toggle draws the picture anew, so the old one has to go first or the two would lie on top of
    // each other.
    m_iconBG->removeAllChildren();
    const std::string name = iconOf(m_kind);
    if (name.empty())
        return;
    Sprite* icon = CCLoadSprite::createSprite(name);
    // Wide pictures shrink more: one of 120 comes out about 81 wide, one of 100 comes out 88 wide.
    if (m_kind == language || m_kind == flag)
        icon->setScale(icon->getContentSize().width > 111 ? 0.6776f : 0.88f);
    else if (m_kind == service)
        CCCommonUtils::setSpriteMaxSize(icon, 94);
    else if (m_kind == forum)
        CCCommonUtils::setSpriteGray(icon, !GlobalData::shared()->settingsSwitch1);
    icon->setPosition(57, 57);
    m_iconBG->addChild(icon);
}

bool SettingCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconBG, m_itemName, m_HintNode);
}

bool SettingCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Only the picture's area counts, not the label. The second test keeps out touches on a part
    // of the cell that is clipped away.
    return isTouchInside(m_iconBG, touch) && isTouchUnclipped(this, touch);
}

void SettingCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved too far is dragging the list and must not open an entry.
    if (isTap(touch, 30))
        touchEvent();
}

void SettingCell::touchEvent()
{
    // These two come first because their tap is null, and calling it would crash.
    if (m_kind == music)
        toggle(musicKey);
    else if (m_kind == effects)
        toggle(effectsKey);
    else
        entries[m_kind].tap();
}

void SettingCell::toggle(const char* key)
{
    // Nothing saved counts as on, so the very first tap stores false.
    const bool isOn = !UserDefaults::shared()->getBool(key, true);
    UserDefaults::shared()->setBool(key, isOn);
    UserDefaults::shared()->flush();
    // Music starts or stops at once; for the effects only the saved switch changes here.
    if (m_kind == music)
    {
        auto* sounds = SoundController::sharedSound();
        isOn ? sounds->playBGMusic(sounds->getBG_NAME()) : sounds->stopAllMusic();
    }
    // Reads the switch back from UserDefaults, so it has to follow setBool.
    showIcon();
}

// The settings

SettingPopUpView* SettingPopUpView::create()
{
    return createWith<SettingPopUpView>(&SettingPopUpView::init);
}

bool SettingPopUpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({308});
    loadLayout(this, "SettingView");
    setTitleName(localText("101218"));
    m_Tips->setString(localText("101220"));
    // The list is built in this node below, so the height has to be right by then.
    m_listContainer->setContentSize({m_listContainer->getContentSize().width, getBGHeight() - 60});
    generateShowSetting();
    // Both callbacks read m_kinds when they are called, not now. The second also needs m_table,
    // which is still null until ListView::in has returned; onEnter fills the list with reloadData.
    m_table = ListView::in(
        m_listContainer, byScreen(Size(150, 180), Size(285, 360)), [this] { return m_kinds.size(); },
        [this](int i) { return m_table->cell<SettingCell>(m_kinds[i]); });
    m_table->setColumns(byScreen(4, 5));
    m_table->setTouchPriority(1);
    tickOnStage(this, &SettingPopUpView::onTimer);
    return true;
}

// Keeps the order of the enum and leaves gaps out. If only language, help, pushNotices, switches,
// search, blocked and giftCode are listed, m_kinds is {1, 2, 3, 4, 8, 11, 12}, and position 4
// shows kind 8. The conditions are asked once, in init, so a later change doesn't show in an open
// panel.
void SettingPopUpView::generateShowSetting()
{
    m_kinds.clear();
    for (int kind = 0; kind < SettingCell::kindCount; ++kind)
        if (entries[kind].isListed && entries[kind].isListed())
            m_kinds.push_back(kind);
}

Node* SettingPopUpView::getGuideNode(const std::string& name)
{
    // The position is searched for because it depends on which kinds are listed; the account
    // itself may be missing.
    const auto place = std::ranges::find(m_kinds, static_cast<int>(SettingCell::account));
    if (name != guideName || place == m_kinds.end())
        return nullptr;
    // A cell that isn't shown gives null, which the cast passes on, and the guide then gets no
    // node.
    auto* cell = dynamic_cast<SettingCell*>(m_table->shownCell(static_cast<int>(place - m_kinds.begin())));
    return cell ? cell->getIcon() : nullptr;
}

bool SettingPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_Tips, m_timeText, m_listContainer);
}

void SettingPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    // Comes before reloadData, which has the cells made and their pictures with them.
    loadSheets({208});
    m_table->reloadData();
    // Fills the line at once, so that it isn't empty until the first tick.
    onTimer(0);
}

void SettingPopUpView::onTimer(float /*seconds*/)
{
    std::string line = localText("105259") + " " + CCCommonUtils::timeStampToUTCDate(worldTime());
    if (isMaster())
        line += " xml:" + GlobalData::shared()->xmlVersion;
    m_timeText->setString(line);
}
