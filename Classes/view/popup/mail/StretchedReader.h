#pragma once

#include "view/popup/mail/MailReader.h"

/** A reader on a panel that reaches down to the window's edge, with a column of blocks that scrolls. */
class StretchedReader : public MailReader, public TouchDelegate
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    void stretchFrame();
    /** Out of the layout, into the column: the upper edge of the column is at 0. */
    void moveIntoColumn(Node* block, float y);
    void showColumn(float height);

    CCSafeObject<Node> m_contentNode;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<Node> m_listContainer;

private:
    Bound<Node> m_buildBG;
    Bound<Node> m_bg;
    Bound<Node> m_downNode;
};
