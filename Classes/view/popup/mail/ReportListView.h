#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/MailListInfo.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class TableViewCell;

/**
 * A mail that gathers all reports of a kind, the newest first. Pulled past its end it fetches the next page;
 * what it shows counts as read when it closes. It is saved and deleted as a whole.
 */
class ReportListView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    ReportListView();
    ~ReportListView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;

protected:
    struct Kind
    {
        int category;       // of its pages
        const char* change; // the notice of a new report
        const char* title;
        const char* heading;
        Color3B headingColor{255, 186, 0};
        bool endsTall = false; // with a report's room for more, and a hint only while the player pulls
    };

    bool initList(MailListInfo* mail, const Kind& kind);
    virtual ValueArray* reports() const = 0;
    virtual Size sizeOf(RefObject* report) const = 0;
    /** From `m_list`, which keeps those that left the view. */
    virtual TableViewCell* cellOf(RefObject* report) = 0;

    CCSafeObject<ListView> m_list;

private:
    int held() const;
    bool hasMore() const;
    void refresh(RefObject* object);
    void refreshAddList(RefObject* count);
    void showSaveState();
    void showPull();
    void reloadMore();
    void readDialogContent();
    void onAddSaveClick(RefObject* sender, unsigned event);
    void onDeleteClick(RefObject* sender, unsigned event);

    CCSafeObject<MailListInfo> m_mail;
    const Kind* m_kind = nullptr;
    bool m_isLoading = false;
    float m_bottomOffset = 0; // the lowest, when the page was asked for
    Bound<CCLabelQJ> m_titleText;
    Bound<Node> m_infoList;
    Bound<Node> m_downNode;
    Bound<Node> m_totalNode;
    Bound<Node> m_backGround;
    Bound<Button> m_addSaveBtn; // shown while it is saved
    Bound<Button> m_unSaveBtn;  // and while it is not
};
