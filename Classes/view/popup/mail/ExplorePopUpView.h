#pragma once

#include "view/popup/mail/MailReader.h"

class DetectBgCell;

/** The report of an exploration. */
class ExplorePopUpView : public MailReader
{
public:
    static ExplorePopUpView* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    void addGet();
    void addLost();
    /** Below what is there, grown for its rows. */
    DetectBgCell* addSection(const std::string& titleId, int rows, int rowHeight);

    int m_listHeight = 0; // the lower edge of what is there, from 0 downward
    CCSafeObject<Node> m_listNode;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_infoContainer;
    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_contentText;
    Bound<CCLabelQJ> m_totalText;
    Bound<Node> m_upNode; // the head of the report
    Bound<Node> m_battlePicNode;
    Bound<Node> m_downNode;
    Bound<Node> m_buildBG;
    Bound<Node> m_bg;
};
