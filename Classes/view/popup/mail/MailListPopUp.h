#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <set>
#include <string>
#include <vector>

class CCLabelQJ;
class ListView;
class MailInfo;
class MailRow;

/**
 * What the mail box and the list of a folder have in common. It fetches the contents of the mails that it
 * lists before it shows them, pages when it is pulled beyond its last row, and can be edited: what is ticked
 * is deleted or claimed at once.
 */
class MailListPopUp : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The next page is wanted at once. */
    static constexpr const char* nextPageWanted = "mailreloadmore";

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;

protected:
    /** Of mails in the store. */
    using Keys = std::vector<std::string>;

    void initList(const char* changeNotice);
    /** In the order of their rows. Also finds out whether the server has more. */
    virtual Keys findRows() = 0;
    /** A reused or a new one; the last row has no mail. */
    virtual MailRow* createRow(MailInfo* mail) = 0;
    /** Such a mail's content isn't asked for. */
    virtual bool cameWithItsContent(const MailInfo& /*mail*/) const { return false; }
    virtual void requestNextPage() = 0;
    virtual void tick(const Keys& keys) = 0;
    virtual void deleteTicked();
    virtual void onNothingToClaim() {}
    /** False when the list closes. */
    virtual bool staysWithoutRows() { return true; }
    virtual bool isKnownToBeEmpty() const { return m_keys.empty(); }

    virtual void refreshView();
    void requestPage(int category, int held);
    /** The newest first; among equals the first stays first. */
    static void sortByTime(Keys& keys);

    Keys m_keys;
    CCSafeObject<ListView> m_listView;
    bool m_hasMore = false; // then a row that calls for the next page follows the others
    Bound<Node> m_listContainer;

private:
    bool requestContents(const Keys& keys);
    void showRows(const Keys& keys, void (ListView::*reload)());
    void onListChange(RefObject* object);
    void onScroll();
    void refreshAddList(RefObject* count);
    void deleteMailcellByIndex(RefObject* index);
    void sendReloadMoreMail(RefObject* object);

    void onEditAllMail(RefObject* isEditing);
    void moveForEditBar(bool isShown);
    void onAllSelected(RefObject* sender, unsigned event);
    void onDelete(RefObject* sender, unsigned event);
    void onReward(RefObject* sender, unsigned event);
    void onWriteMailBtnClick(RefObject* sender, unsigned event);
    void onAddSaveClick(RefObject* sender, unsigned event);

    bool m_isFirstEnter = true;
    bool m_isFilled = false;
    bool m_isLoadingContent = false;
    bool m_isLoadingPage = false;
    bool m_isAllSelected = false;
    std::set<std::string> m_requested; // mails whose contents have been asked for
    Bound<CCLabelQJ> m_noMail;
    Bound<Node> m_BGNode;
    Bound<Node> m_nodeEdit;
    Bound<Node> m_backGround;
};
