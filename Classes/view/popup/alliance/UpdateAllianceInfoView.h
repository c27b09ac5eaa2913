#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class AllianceChangeFunCell;
class NineSprite;
class ScrollView;

/** What officers may change of their alliance, in rows that open one at a time. */
class UpdateAllianceInfoView : public PopupBaseView, public LayoutOwner
{
public:
    static constexpr int noRow = -1;

    /** With one row open, see `AllianceChangeFunCell::Kind`. */
    static UpdateAllianceInfoView* create(int openKind);
    ~UpdateAllianceInfoView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int openKind);
    void addRows();
    void updatePosition(RefObject* value);
    void layOut(int openedKind);

    Bound<Node> m_funNode;
    Bound<NineSprite> m_background;
    CCSafeObject<ScrollView> m_list;
    std::vector<CCSafeObject<AllianceChangeFunCell>> m_rows;
};
