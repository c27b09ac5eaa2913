#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/mail/ChooseUserRows.h"

#include <map>

class Button;
class ListView;
class ValueDict;

enum class USER_SOURCE
{
    allianceMembers = 0
};

/** Picks the recipients of a mail. Its rows reach the choice through the static operations. */
class ChooseUserView : public PopupBaseView, public LayoutOwner
{
public:
    // Notices. Their arrays are only lent to the observers.
    static constexpr const char* usersChosen = "msg.user.choose"; // uids by ",", names by ";", how many
    static constexpr const char* choiceChange = "msg.choose.user.list.change";
    static constexpr const char* titleTapped = "msg.choose.user.title"; // the rank, whether to open it

    /** `maxDialog` is the id of the text for one too many; a `maxCount` of 0 or less is no limit. */
    static ChooseUserView* create(USER_SOURCE source, int maxCount, const std::string& maxDialog,
                                  const std::string& selectedUids);
    ~ChooseUserView() override;

    /** False, and the player is told so, at the limit. */
    static bool addToChooseUsers(const std::string& uid);
    static void removeFromChooseUsers(const std::string& uid);
    static bool isInChooseList(const std::string& uid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(USER_SOURCE source, int maxCount, const std::string& maxDialog,
              const std::string& selectedUids);
    void generateData();
    void onGetAllianceMembers(ValueDict* params);
    void addMember(const ValueDict* data);
    void refreshView();
    void updateList(RefObject* wish);
    void updateButtonState(RefObject* object);
    void onOKClick(RefObject* sender, unsigned event);
    void onCancelClick(RefObject* sender, unsigned event);

    static inline ChooseUserView* s_newest = nullptr; // the one before it may still be sliding out

    std::vector<std::string> m_chooseUsers; // in the order of ticking
    int m_maxCount = 0;
    std::string m_maxDialog;
    std::map<int, ChooseUserNodeItem> m_groups; // by rank
    size_t m_groupCount = 0;                    // of those that are listed
    CCSafeObject<ListView> m_table;
    Bound<NineSprite> m_sprBG;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_infoList;
    Bound<Node> m_downNode;
    Bound<Button> m_btnCancel;
    Bound<Button> m_btnOK;
};
