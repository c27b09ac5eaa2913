/*
 * Keeps both kinds of lord profile in one class, told apart at run time by m_viewUid and
 * m_otherInfo. These are filled before init runs; afterwards isOwn decides which nodes and touches
 * apply, and player() supplies the record to draw. The Bound members get their nodes while init
 * loads the layout, through onAssignCCBMemberVariable, and must not be used before that. Handlers
 * taking an unused RefObject have that form so that notices can call them, and those taking a
 * sender and an event are tied to buttons by name.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/PlayerInfo.h"
#include "view/popup/PopupBaseView.h"

#include <map>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ClickTipView;
class NineSprite;
class ScrollView;
class Sprite;
class SystemLabel;
class ValueArray;
class ValueDict;

/**
 * A lord with what he wears. The own one leads to his name, portrait, settings, rankings, achievements and
 * equipment; another player's shows his medal, and leads to his alliance, to a letter and to friendship.
 */
class GeneralsPopupView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    // Leaves m_viewUid empty, which marks the profile as the own one.
    static GeneralsPopupView* create();
    /** Opens the profile: another player's once the server has told of him. */
    static void createInfoByUid(const std::string& uid);
    /** Fades out and goes back. */
    void pressReturn() override;
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    // Sizes the equipment arrays below, so valid sites run from 0 to 7 and the two named here are
    // the last ones.
    static constexpr int sites = 8;
    static constexpr int crystalSite = 6;
    static constexpr int closedSite = 7; // no equipment has it

    // Reached through create() for the own lord. For another player the reply handler calls it,
    // once the record is stored.
    bool init() override;
    bool isOwn() const;
    /** Whose profile this is. */
    PlayerInfo& player() const;
    static void loadResource();

    // Layout
    void makeScrollView(float extraHeight);
    void initOwn();
    void initOther();
    void showFlag();
    void showExperience();
    void showVip();
    void arrangeButtons();
    void fadeBust();
    void animationFunc();
    void animationFunc1();
    void asyDelayLoad(RefObject* texture);

    // Redrawing
    void refreshView();
    void onChangePic(RefObject* unused);
    void updatePlayerName(RefObject* unused);
    void updateFlag(RefObject* unused);
    void onDataRenewed(RefObject* unused);
    void onSetBagTipNode();

    // The own lord
    void tapOwn(Touch* touch);
    void onSkillClick();
    void onChangeName();
    void openDetails();
    void openRankings();
    void resetRankPop(RefObject* unused);
    void onSkillBtnClick(RefObject* sender, unsigned event);
    void onClickBufferBtn(RefObject* sender, unsigned event);
    void onClickFlagBtn(RefObject* sender, unsigned event);

    // Equipment
    void onRefreshEquip();
    void showClosedSites();
    void showItem(int itemId);
    void showEmptySite(int site);
    // Negative when the touch is on no site, so callers must check before using the result as an
    // index.
    int siteUnder(Touch* touch) const;
    void onClickEquip(int site);
    void onShowEquipTip(int site);
    void updateEquipTips(RefObject* unused);
    void equipLoopGlowCallBack();

    // Another player
    void onGetPlayerInfoCallback(ValueDict* params);
    void showMedal();
    void addMedalParticle(const std::string& medalId);
    void showFriendState();
    void onAllianceClick(RefObject* sender, unsigned event);
    void onMessageClick(RefObject* sender, unsigned event);
    void onClickFriendBtn(RefObject* sender, unsigned event);
    void onGetMsgApplySuc(RefObject* uid);
    void onApplyFailed(RefObject* unused);

    // Empty on other screens, so code that scrolls has to test it first.
    CCSafeObject<ScrollView> m_scrollView; // telephones only
    CCSafeObject<ClickTipView> m_clickTip;
    // CheckAllianceInfoView is given a pointer into this record, so it must not be swapped for
    // another while that panel is open.
    CCSafeObject<PlayerInfo> m_otherInfo; // empty for the own profile, as the next
    std::string m_viewUid;
    // Kept as finished text, like the count below, in the form RoleInfoView::create is given it.
    std::string m_achievePercent;
    std::string m_medalCount;
    std::string m_medalId;
    CCSafeObject<ValueArray> m_medals; // another player's
    bool m_crystalOpen = false;
    // True from the opening of the rankings until resetRankPop, to keep a double tap from opening
    // them twice.
    bool m_rankOpening = false;
    // Height at which the touch began; ccTouchEnded compares it with the end to tell a tap from a
    // drag.
    int m_touchStartY = 0;
    std::vector<int> m_glowSites; // one at most
    int m_glowIndex = 0;
    std::map<int, std::string> m_siteUuids;
    std::map<int, int> m_siteItems;

    // Frame and picture
    Bound<Node> m_bustPic;
    Bound<Node> m_icon;
    Bound<Node> m_touchLayer;
    Bound<Node> m_bottomNode;
    Bound<Node> m_bNode;
    Bound<Node> m_bgLeft;
    Bound<Node> bg_right;
    Bound<Node> m_headIcon;
    Bound<Node> m_scrollContainer;
    Bound<Node> m_mainNode;
    Bound<Node> m_infoNode;
    Bound<Node> m_resetNode;
    Bound<Node> m_resetPicBtn;
    Bound<Node> m_btnText;
    Bound<Node> m_goldNum;
    Bound<Node> m_goldIcon;
    Bound<Node> m_pointText;
    Bound<Node> m_skillNumNode;
    Bound<Node> m_renameBtn;
    Bound<NineSprite> m_button;

    // Who it is
    Bound<SystemLabel> m_nameTxt;
    // The area that opens the change of name, tested apart from the label itself.
    Bound<Node> m_nameTouch;
    Bound<Sprite> m_changeNameSp;
    Bound<Button> m_flagBtn;
    Bound<CCLabelQJ> m_flagLabel;
    Bound<Button> m_bufferBtn;
    Bound<CCLabelQJ> m_blessLabel;

    // The own lord
    Bound<Node> m_selfInfoNode;
    // Drawn from the lord in GeneralManager, whereas m_expOthTxt comes from the other player's
    // PlayerInfo.
    Bound<CCLabelQJ> m_expTxt;
    Bound<NineSprite> m_expBar;
    Bound<NineSprite> m_staminePro;
    Bound<Node> m_stamineBG;
    Bound<CCLabelQJ> m_stamineText;
    Bound<Node> m_stamineIcon;
    // Pressing here brings up m_clickTip, for the own lord only.
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_bTxt3;
    Bound<CCLabelQJ> m_bTxt4;
    Bound<CCLabelQJ> m_bTxt5;
    Bound<Node> m_bTxt6;
    // tapOwn goes by the index: 1 is the portrait, 2 the settings, 3 the details, 4 the rankings,
    // 5 the achievements and 6 the skill button. Another player's profile reacts to 3 alone.
    Bound<Node> m_clickNodes[7];
    // Shown only while at least one achievement reward is waiting.
    Bound<Node> m_bagTipNode;
    Bound<CCLabelQJ> m_bagTipNum;

    // Equipment, by site
    Bound<Node> m_equipNodes[sites];
    Bound<Node> m_eBgSprs[sites];
    Bound<Node> m_redPoints[sites];
    Bound<CCLabelQJ> m_equipLabels[sites];
    Bound<Node> m_eLvBgs[sites];
    Bound<Node> m_particle7;
    Bound<Node> m_particle8;
    Bound<Node> m_equipTipNode;
    Bound<CCLabelQJ> m_equipTipLabel;
    // Moves into the scroll view where there is one, and pressReturn removes it at once instead of
    // letting it fade.
    Bound<Node> m_receiveGlow;
    Bound<Node> m_lockL;
    Bound<Node> m_lockR;

    // Another player
    Bound<Node> m_otherNode;
    // Empty when there is no medal, which addMedalParticle takes as its sign to do nothing.
    Bound<Node> m_medalNode;
    Bound<NineSprite> m_expOthBar;
    Bound<CCLabelQJ> m_expOthTxt;
    Bound<CCLabelQJ> m_lvOthTxt;
    Bound<CCLabelQJ> m_medalLable;
    Bound<CCLabelQJ> m_noMedalLable;
    Bound<Node> m_medalParticleNode;
    Bound<Node> m_starNode;
    Bound<Node> m_speStarNode;
    Bound<CCLabelQJ> m_speStarTTF;
    Bound<Button> m_msgBtn;
    Bound<Button> m_btnAlliance;
    // May be missing from a layout; arrangeButtons checks for it before the friend state is drawn.
    Bound<Button> m_friendBtn;
};
