#include "view/popup/settings/SetAccountNextView.h"

#include "AppLibHelper.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/OuterPage.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AccountCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"
#include "view/popup/settings/WarningView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int weibo = 7;
constexpr int vk = 9;
constexpr int googlePlay = 0; // as the shell counts the platforms
constexpr float rowHeight = 137;

std::string saved(const char* key)
{
    return UserDefaults::shared()->getText(key);
}

bool isBoundToStoreOrNetwork()
{
    return !saved("googlePlayID").empty() || !saved("facebookUserID").empty();
}

void callShell(const char* method, const std::string& platform)
{
    OuterPage::open();
    JavaBridge::run({"org/glintbox/ext/CppCallJava", method, "(Ljava/lang/String;)V"}, platform);
}

void warn(const char* textId, RefObject* target, Handler<> yes)
{
    WarningView::ask(localText("105261"), localText(textId), VoidCallback::create(target, yes));
}
} // namespace

// A platform of the player's list

SettingAccountButton* SettingAccountButton::create(int bindType, int mode)
{
    return createWith<SettingAccountButton>(&SettingAccountButton::init, bindType, mode);
}

bool SettingAccountButton::init(int bindType, int mode)
{
    m_bindType = bindType;
    m_mode = mode;
    if (!platform() || platform()->bindPf.empty())
        return false;
    m_btn = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    m_btn->setAnchorPoint({0.5f, 0.5f});
    m_btn->setPreferredSize({390, 88});
    m_btn->addTargetWithActionForControlEvents(this, &SettingAccountButton::onBtnClick,
                                               ControlEvent::touchUpInside);
    addChild(m_btn);
    m_icon = CCLoadSprite::createSprite(getIconStr());
    m_icon->setPositionX(-135);
    addChild(CCCommonUtils::setSpriteMaxSize(m_icon, 52));
    m_label = CCLabelQJ::create();
    m_label->setPositionX(33.5f);
    addChild(m_label);
    refreshState(nullptr);
    observeOnStage(this, "UserBindCancel", &SettingAccountButton::logout, Missed::forget);
    return true;
}

UserPlatformInfo* SettingAccountButton::platform() const
{
    auto& platforms = player().bindings;
    const auto found = platforms.find(m_bindType);
    return found == platforms.end() ? nullptr : &found->second;
}

std::string SettingAccountButton::getIconStr() const
{
    return m_bindType == weibo ? "weibo.png" : m_bindType == vk ? "icon_vk_general.png" : "";
}

void SettingAccountButton::refreshState(RefObject* /*object*/)
{
    struct Look
    {
        const char* frame;
        const char* weiboText;
        const char* vkText;
    };
    constexpr Look switches{"btn_Orange.png", "113970", "114031"};
    constexpr Look unbinds{"mail_red_btn.png", "113972", "114030"};
    constexpr Look binds{"btn_green3.png", "113971", "114029"};
    const UserPlatformInfo* info = platform();
    if (!info)
        return;
    const Look& look = m_mode == SetAccountNextView::switchAccount ? switches
                       : info->bindId.empty()                      ? binds
                                                                   : unbinds;
    CCCommonUtils::setButtonSprite(m_btn, look.frame);
    const char* text = m_bindType == weibo ? look.weiboText : m_bindType == vk ? look.vkText : nullptr;
    m_label->setString(text ? localText(text) : "");
}

void SettingAccountButton::onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const UserPlatformInfo* info = platform();
    if (!info)
        return;
    if (m_mode == SetAccountNextView::switchAccount)
        onChangeBtnClick();
    else if (info->bindId.empty())
        login();
    else
        onUnBindBtnClick();
}

void SettingAccountButton::onUnBindBtnClick()
{
    warn("105250", this, &SettingAccountButton::onConfirmUnBind);
}

void SettingAccountButton::onConfirmUnBind()
{
    (new UserBindCancelCommand(CC_ITOA(m_bindType)))->sendAndRelease();
}

/** Nothing leads back to an account that is bound nowhere. */
void SettingAccountButton::onChangeBtnClick()
{
    bool isBound = isBoundToStoreOrNetwork();
    for (const auto& [type, info] : player().bindings)
        isBound |= !info.bindPf.empty() && !info.bindId.empty();
    if (isBound)
        login();
    else
        warn("105277", this, &SettingAccountButton::login);
}

void SettingAccountButton::login()
{
    const UserPlatformInfo* info = platform();
    if (!info)
        return;
    callShell("loginSNS", info->bindPf);
}

void SettingAccountButton::logout(RefObject* cancelled)
{
    const UserPlatformInfo* info = platform();
    if (!info)
        return;
    if (cancelled && textIn(cancelled) == info->bindPf)
        callShell("logoutSNS", info->bindPf);
}

// The view

SetAccountNextView* SetAccountNextView::create(int mode)
{
    return createWith<SetAccountNextView>(&SetAccountNextView::init, mode);
}

bool SetAccountNextView::init(int mode)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    m_mode = mode;
    CCBLoadFile("SetAccountNext", this, this);
    setTitleName(localText(mode == bind ? "105258" : "105282"));
    m_description->setString(localText(mode == bind ? "105289" : "105252"));
    Sprite* icon = CCLoadSprite::createSprite("google_icon.png");
    icon->setScale(0.8f);
    m_gpIconNode->addChild(icon);
    changeBGHeight(m_viewBg);
    setContentSize(Director::shared()->getWinSize());

    const std::string& channel = GlobalData::shared()->publishChannel;
    const bool hasStoreAccount = channel == "market_global" || channel == "AppStore";
    m_description->setVisible(hasStoreAccount);
    m_gNode->setVisible(hasStoreAccount);
    addPlatforms();
    updateButtonState(nullptr);

    observeOnStage(this, FBUtilies::loginSucess, &SetAccountNextView::FacebookCallback, Missed::forget);
    observeOnStage(this, "UserBindCancel", &SetAccountNextView::UserBindCancel);
    observeOnStage(this, "UserBindOK", &SetAccountNextView::updateButtonState);
    observeOnStage(this, "onResponsed3rdPlatform", &SetAccountNextView::onResponsed_3rdPlatform);
    return true;
}

/** Above the rows of the layout, as far as those are there. */
void SetAccountNextView::addPlatforms()
{
    const bool hasNetwork = m_facebookBtn->isVisible() || m_facebookLoginBtn->isVisible();
    const int rowsBelow = m_gNode->isVisible() ? (hasNetwork ? 2 : 1) : hasNetwork ? 2 : 0;
    m_buttonList = Node::create();
    m_buttonList->setPosition(m_gNode->getPositionX(), std::trunc(m_gNode->getPositionY()) +
                                                           rowHeight * static_cast<float>(rowsBelow));
    m_Listnode->addChild(m_buttonList);
    float y = 0;
    for (const auto& [type, info] : player().bindings)
    {
        SettingAccountButton* button = SettingAccountButton::create(type, m_mode);
        if (!button)
            continue;
        button->setPosition(0, y);
        m_buttonList->addChild(button);
        y -= rowHeight;
    }
}

void SetAccountNextView::updateButtonState(RefObject* /*object*/)
{
    showPlatform("105269", "facebookUserID", m_facebookLoginBtn, m_facebookBtn, m_facebookLoginTitle1);
    showPlatform("105270", "googlePlayID", m_googlePlayLoginBtn, m_googlePlayBtn, m_googleLoginTitle1);
    for (Node* child : m_buttonList->getChildren())
        if (auto* button = dynamic_cast<SettingAccountButton*>(child))
            button->refreshState(nullptr);
}

void SetAccountNextView::showPlatform(const char* name, const char* uidKey, Button* loginButton,
                                      Button* boundButton, CCLabelQJTTF* title)
{
    const bool isBound = m_mode == bind && !saved(uidKey).empty();
    CCCommonUtils::setNodeShow(!isBound, 1, loginButton);
    CCCommonUtils::setNodeShow(isBound, 1, boundButton);
    if (m_mode == bind && !isBound && loginButton)
        CCCommonUtils::setButtonSprite(loginButton, "btn_green3.png");
    if (title && m_mode != bind)
        title->setString(localText(name) + " " + localText("105253"));
    else if (title)
        title->setString(localText(name) + " " + localText(isBound ? "105232" : "105231"));
}

bool SetAccountNextView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_facebookLoginBtn, m_facebookBtn, m_googlePlayLoginBtn, m_googlePlayBtn,
                 m_facebookLoginTitle1, m_googleLoginTitle1, m_description, m_gpIconNode, m_gNode, m_Listnode,
                 m_viewBg);
}

ControlHandler SetAccountNextView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onFacebookClick", &SetAccountNextView::onFacebookClick)
        .does("onGooglePlayClick", &SetAccountNextView::onGooglePlayClick);
}

/** Leaving an account for good is asked about: the binding's last way back, or one that was never bound. */
void SetAccountNextView::choose(const char* uidKey, Handler<> disconnect, Handler<> login)
{
    if (m_mode == bind && !saved(uidKey).empty())
        warn("105250", this, disconnect);
    else if (m_mode == bind || isBoundToStoreOrNetwork())
        login(this);
    else
        warn("105277", this, login);
}

void SetAccountNextView::unbind(const char* type)
{
    request(this, new UserBindCancelCommand(type)).waitOnScreen().send();
}

// The social network

void SetAccountNextView::onFacebookClick(RefObject* /*sender*/, unsigned /*event*/)
{
    choose("facebookUserID", &SetAccountNextView::DisconnectFacebook, &SetAccountNextView::OpenLoginFB);
}

void SetAccountNextView::DisconnectFacebook()
{
    unbind("1");
}

void SetAccountNextView::OpenLoginFB()
{
    if (FBUtilies::fbIsLogin())
        FBUtilies::fbLogout();
    if (FBUtilies::fbLogin())
        return;
    hint("107080");
}

void SetAccountNextView::FacebookCallback(RefObject* /*uid*/)
{
    if (const std::string uid = saved("tmpFaceBook_uid"); !uid.empty())
        (new UserBindCommand(
             {.facebook = uid, .optType = m_mode, .facebookAccountName = saved("tmpFaceBook_Name")}))
            ->sendAndRelease();
}

// The store's account

void SetAccountNextView::onGooglePlayClick(RefObject* /*sender*/, unsigned /*event*/)
{
    choose("googlePlayID", &SetAccountNextView::DisconnectGooglePlay, &SetAccountNextView::OpenLoginGP);
}

void SetAccountNextView::DisconnectGooglePlay()
{
    unbind("2");
}

void SetAccountNextView::OpenLoginGP()
{
    if (CCDevice::isConnected_Platform(googlePlay))
        CCDevice::logout_Platform(googlePlay);
    CCDevice::login_Platform(googlePlay);
}

void SetAccountNextView::logingoogleAction(const std::string& uid, const std::string& name)
{
    UserDefaults::shared()->setText("tmpGooglePlayName", name);
    UserDefaults::shared()->setText("tmpGooglePlay_uid", uid);
    UserDefaults::shared()->flush();
    if (uid.empty())
        return;
    request(this, new UserBindCommand({.googlePlay = uid, .optType = m_mode, .googleAccountName = name}))
        .waitOnScreen()
        .send();
}

// What the shell tells

void SetAccountNextView::onResponsed_3rdPlatform(RefObject* report)
{
    const JsonRoot answer = JsonItem::parse(textIn(report));
    const std::string id = JsonItem::getText(answer, "msgId");
    const std::string uid = JsonItem::getText(answer, "userId");
    std::string name = JsonItem::getText(answer, "userName");
    if (id == "login_sucess_google")
    {
        if (name.empty())
            name = JsonItem::getText(answer, "displayName");
        logingoogleAction(uid, name.empty() ? "unknown_person" : name);
    }
    else if (id == "login_sucess_gamecenter" || id == "login_failed_gamecenter")
    {
        GameController::getInstance()->removeWaitInterface();
        if (id == "login_failed_gamecenter" || uid.empty())
            return;
        logingoogleAction(uid, name);
        AppLibHelper::updatePlatformScore(FunBuildController::getInstance()->getMainCityLv());
    }
    else if (id == "login_sucess_weibo" || id == "login_sucess_other")
    {
        m_otherLoginInfo = ValueDict::create();
        m_otherLoginInfo->set("platform", JsonItem::getText(answer, "platform"));
        m_otherLoginInfo->set("id", uid);
        m_otherLoginInfo->set("name", name);
        scheduleOnce(&SetAccountNextView::loginOtherAction, 1);
    }
    else if (!id.empty())
    {
        LOG_INFO("the platform says %s", id.c_str());
    }
}

void SetAccountNextView::loginOtherAction(float /*seconds*/)
{
    if (!m_otherLoginInfo)
        return;
    request(this, new UserBindCommand({.optType = m_mode,
                                       .bindPf = m_otherLoginInfo->getText("platform"),
                                       .bindId = m_otherLoginInfo->getText("id"),
                                       .bindName = m_otherLoginInfo->getText("name")}))
        .waitOnScreen()
        .send();
    m_otherLoginInfo = nullptr;
}

void SetAccountNextView::UserBindCancel(RefObject* platform)
{
    const std::string name = textIn(platform);
    if (name == "fb" && FBUtilies::fbIsLogin())
        FBUtilies::fbLogout();
    else if (name == "gp" && CCDevice::isConnected_Platform(googlePlay))
        CCDevice::logout_Platform(googlePlay);
    else if (name == "cu")
        UserDefaults::shared()->setText("custom_uid", "");
    UserDefaults::shared()->flush();
    updateButtonState(nullptr);
}
