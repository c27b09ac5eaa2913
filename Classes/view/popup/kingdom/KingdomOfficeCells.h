#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class CCLabelQJTTF;
class OfficeInfo;
class Sprite;

/** An office below the throne, and who holds it. A tap opens it. */
class KingdomOfficeCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** An office has lost its holder: its id, as a boxed integer. */
    static constexpr const char* officeCleared = "remove_appoint_officer";

    void setData(OfficeInfo* office);
    void refreshView();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    bool init(const char* layout, OfficeInfo* office, Node* touchArea, bool manage);
    /** Of the portrait that the holder has uploaded; 0 when it doesn't show. */
    virtual int getUploadedSize() const { return 0; }

private:
    void refresh(RefObject* officeId);
    bool isOnCell(Touch* touch) const;

    CCSafeObject<OfficeInfo> m_office; // none when the table is too short
    Node* m_touchArea = nullptr;       // an ancestor
    bool m_manage = false;             // it opens with the king's actions
    Bound<Sprite> m_cellBg;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_officalsTxt;
    Bound<Node> m_clickArea;
};

/** An office of honour: its holder's uploaded portrait shows. */
class KingdomOfficalsCell : public KingdomOfficeCell
{
public:
    static KingdomOfficalsCell* create(OfficeInfo* office, Node* touchArea, bool manage);

private:
    int getUploadedSize() const override { return 70; }
};

/** An office of shame. */
class KingdomServantCell : public KingdomOfficeCell
{
public:
    static KingdomServantCell* create(OfficeInfo* office, Node* touchArea, bool manage);
};
