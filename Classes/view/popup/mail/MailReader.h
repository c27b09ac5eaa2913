#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/MailInfo.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class CommandBase;
class ScrollView;

/**
 * The frame of a popup that shows one mail: it fetches the content, saves and deletes. A reader calls
 * `initReader`, lays itself out, and ends its `init` with `showOrFetch`.
 */
class MailReader : public PopupBaseView, public LayoutOwner
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

protected:
    bool initReader(MailInfo* mail, const char* layout, bool isHDPanel = true);
    /** The wait sign covers the screen for a reader that can show nothing before. */
    void showOrFetch(bool coversScreen = false);
    /** In place of `showOrFetch`, for a reader that shows a content only when it opens with it. */
    void showOrFetchForNextTime();
    /** In place of `showOrFetch`, for a mail that came with all there is to tell. */
    void showAtOnce();
    /** Builds the body: once, when this mail's content is there. */
    virtual void refreshView() = 0;
    void showSaveState();
    /** Else neither save button shows. */
    virtual bool canBeSaved() const { return true; }
    /** The mail can't be deleted before. */
    virtual bool hasUnclaimedReward() const;
    /** For a report that is another player's. */
    void hideSaveAndDelete();

    virtual void onAddSaveClick(RefObject* sender, unsigned event);
    virtual void onDeleteClick(RefObject* sender, unsigned event);

    CCSafeObject<MailInfo> m_mail;

private:
    void onContentRead(RefObject* object);
    void onDataRenewed(RefObject* object);
    void onSaveRefused(RefObject* object);
    void onOkDeleteMail();

    bool m_hasBody = false;
    int m_rewardStatus = 0; // as the server last told unasked
    Bound<CCLabelQJ> m_timeText;
    Bound<Button> m_deleteBtn;
    Bound<Button> m_addSaveBtn; // shown while it is saved
    Bound<Button> m_unSaveBtn;  // and while it is not
};

/** Shows a mail that has something to claim. It ignores taps while a panel slides in. */
class RewardMailReader : public MailReader
{
protected:
    void onAddSaveClick(RefObject* sender, unsigned event) override;
    void onDeleteClick(RefObject* sender, unsigned event) override;
};

/** A reader that fills the window with a column of sections between two bars, and can share its report. */
class ReportReader : public MailReader, public TouchDelegate
{
public:
    HudModes hudModes() const override { return {.slidIn = HudModes::mailReader}; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    void layOutFrame();
    /** Below what is there. */
    void placeSection(Node* section, int height, int x = 0);
    void showBody(int height);
    /** A tap in the list is offered to the sections in their order, until one takes it. */
    virtual bool tapSection(Node* /*section*/, Touch* /*touch*/) { return false; }
    /** The line in the alliance's chat that shares the report, where the layout has a button for it. */
    virtual CommandBase* createShare() { return nullptr; }

    int m_layoutY = 0; // the lower edge of the last section, from 0 downward
    CCSafeObject<Node> m_contentNode;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_listContainer;
    Bound<Button> m_shareBtn;

private:
    void onShareClick(RefObject* sender, unsigned event);
    void shareFailed(RefObject* result);

    Bound<Node> m_backGround;
    Bound<Node> m_topNode;
    Bound<Node> m_downNode;
};
