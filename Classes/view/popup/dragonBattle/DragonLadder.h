#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class CCLabelQJTTF;
class ListView;
class ScrollView;
class Sprite;
class TableViewCell;

// The ladder of the dragon battle as a list of six tiers, the highest first. A tier unfolds to its levels and
// a level to its entries; one of each is open at most.

/** What differs between the lists; lengths in points. */
struct LadderForm
{
    const char* clicked; // the notice of a tapped row: with "3" for a tier, "3_2" for a level in it
    int tierHeight;
    int topTierArea; // what the highest tier unfolds, which has no levels
    int firstLevel;  // from a tier down to its first level
    int levelMargin; // what an open tier needs beside its levels
    size_t mostLevels;
    int levelHeight;
    int entryWidth;
    int entryHeight;
    int entries; // of a level
};

/** A tier or a level: a tap on it, in the visible part of the list, is told by the form's notice. */
class LadderRow : public Node, public LayoutOwner, public TouchDelegate
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    bool init(const char* layout, const LadderForm& form, int tier, Node* clipNode);
    const LadderForm& form() const { return *m_form; }
    int tier() const { return m_tier; }
    Node* clipNode() const { return m_clipNode; }
    virtual std::string place() const { return std::to_string(m_tier); }

    bool m_isOpen = false;
    Bound<CCLabelQJTTF> m_titleTxt;
    Bound<Node> m_rankIcon;
    Bound<Sprite> m_arrow;

private:
    bool isTouched(Touch* touch) const;

    const LadderForm* m_form = nullptr;
    int m_tier = 0; // from 0, which is rank 1
    Bound<Node> m_tapArea;
    Node* m_clipNode = nullptr; // the list's holder, which outlives its rows
};

class LadderLevel : public LadderRow
{
public:
    void showMember();
    void reset();
    bool isOpen() const { return m_isOpen; }
    int getCellHeight() const;

protected:
    bool init(const char* layout, const LadderForm& form, int tier, int level, Node* clipNode);
    virtual TableViewCell* entry() = 0;
    std::string place() const override;

    CCSafeObject<ListView> m_list;

private:
    int m_level = 0;
};

class LadderTier : public LadderRow
{
public:
    /** Opens one of its levels too, counted from 1, unless it is open already; tells whether one opened. */
    bool showTowMembers(int level);
    void reset();
    bool isOpen() const { return m_isOpen; }
    int getCellHeight() const;

protected:
    bool init(const char* layout, const LadderForm& form, int tier, Node* clipNode);
    virtual LadderLevel* createLevel(int level) = 0;
    /** The highest tier's own part. */
    virtual void showTopNode(bool /*visible*/) {}

private:
    bool updateTowData(int level);

    std::vector<CCSafeObject<LadderLevel>> m_levels;
    int m_levelArea = 0;
};

/** A panel with the list. It asks for the ranking, whose reply nobody reads yet. */
class LadderView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

protected:
    /** Gives by how much the panel grew. */
    float stretchList();
    void addTiers(const LadderForm& form);
    virtual LadderTier* createTier(int tier) = 0;

    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;

private:
    void updateData(RefObject* place);
    void updatePosition(int tier, int level);

    CCSafeObject<ScrollView> m_scroll;
    std::vector<CCSafeObject<LadderTier>> m_tiers;
};
