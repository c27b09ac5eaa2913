/*
 * Declares the camp report, which adds the holder's section, a notice for an empty camp and the
 * captions of the troop list to what TileHolderReader provides.
 */
#pragma once

#include "view/popup/mail/TileHolderReader.h"

/** The report of troops that have made camp. */
class OccupyMailPopUpView : public TileHolderReader
{
public:
    static OccupyMailPopUpView* create(MailInfo* mail);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    void showOccupation();
    void showTroops();
    void goToTile() override;

    Bound<Node> m_playerNode;
    Bound<Node> m_failNode;
    Bound<CCLabelQJ> m_failText;
    Bound<CCLabelQJ> m_armsName;
    Bound<CCLabelQJ> m_armsNun;
};
