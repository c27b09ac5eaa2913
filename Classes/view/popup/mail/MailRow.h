#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/MailInfo.h"

#include <string>

class CCLabelQJ;
class LayerColor;
class PopupBaseView;
class ScrollView;
class SystemLabel;

/**
 * A row of the mail box or of a folder's list. A tap opens or ticks its mail; what slides away from it shows
 * the button that deletes. Without a mail it stands at the end of the list and calls for the next page.
 */
class MailRow : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** Rows that have slid open hear this and close. */
    static constexpr const char* closeRows = "mailListdeleterecover";

    void setData(MailInfo* mail, ScrollView* list);
    MailInfo* getMail() const { return m_mailInfo; }
    /** Of the row at the end: whether letting go now fetches the page. */
    void showLoadingMoreAnim(bool isPulled);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    bool initRow(MailInfo* mail, ScrollView* list);
    /** Only with a mail, as the next ones. */
    virtual void refreshView() = 0;
    virtual void showReadPopUp() = 0;
    /** By its place in the list. */
    virtual void deleteMail(int index) = 0;
    virtual bool isTicked() const = 0;
    virtual void tick(bool isTicked) = 0;
    virtual float longestTap() const = 0; // up or down
    /** On a telephone; where the call for the next page stands. */
    virtual int callX() const { return 320; }
    /** Whether a row of the same kind has slid open. */
    virtual bool& isAnyOpen() const = 0;

    /** An unread mail has less room for it. */
    void showSender(const std::string& name);
    void showRewardMark();
    virtual void showTick();
    void openReader(PopupBaseView* reader);
    bool usesWindow() const;
    /** Hands the conversation to the shell's window. */
    void openInWindow(bool isModerators);
    void showWindow(int channel);

    CCSafeObject<MailInfo> m_mailInfo;
    ScrollView* m_list = nullptr; // it holds this
    Point m_touchStartPoint;
    bool m_isOpen = false;
    CCSafeObject<LayerColor> m_touchLayer; // over a row that is touched

    Bound<SystemLabel> m_nameText;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_rewardText1; // has the summary's colour
    Bound<Node> m_rewardNode1;
    Bound<Node> m_picNode;
    Bound<Node> m_mailRwardIcon;
    Bound<SystemLabel> m_unreadNumText;
    Bound<Node> m_unreadNumBG;
    Bound<Node> m_moveNode;
    Bound<Node> m_readBg;
    Bound<Node> m_unReadBg;

private:
    void onSaveRefused(RefObject* object);
    void tapped(Touch* touch);
    void snap(Touch* touch);
    void slideTo(float x);
    void close(bool atOnce);
    void onDeleteMail();
    void onDeleteStatusFlag(RefObject* object);
    void refreshRewardIcon(RefObject* uid);
    void showDelState(RefObject* object);

    CCSafeObject<Node> m_ccbNode;
    CCSafeObject<CCLabelQJ> m_loadingLabel;
    CCSafeObject<Node> m_loadingPaper;
    Bound<Node> m_deleteBG;
    Bound<Node> m_editNode;
    Bound<Node> m_deletSpr;
    Bound<Node> m_sprSel;
};
