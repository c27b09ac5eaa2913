#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

#include <string>
#include <vector>

class CCLabelQJ;
class ListView;
class TableViewCell;
class ValueDict;

/** A language, with a mark when it is the alliance's. */
class LangListCell : public Node, public LayoutOwner
{
public:
    /** The language is the text id of its name. */
    static LangListCell* create(const std::string& langId, bool selected);
    void setData(const std::string& langId, bool selected);
    void setCelect(bool selected);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& langId, bool selected);

    Bound<CCLabelQJ> m_langText;
    Bound<Node> m_celectNode; // its child of tag 1 is the mark
    Bound<Node> m_clickNode;
};

/** The languages that an alliance can speak, two to a row. A tap makes one the alliance's. */
class LangList : public Node, public TouchDelegate
{
public:
    /** It fills the container, whose child it is to become. */
    static LangList* create(Node* container);
    ~LangList() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(Node* container);
    void readLanguages();
    /** All of them, as the list's only row. */
    TableViewCell* makeGrid();
    bool isMarked(int index) const;
    void choose(int index);
    void changeLangSuccess(ValueDict* params);

    Node* m_container = nullptr; // the parent
    CCSafeObject<ListView> m_table;
    std::vector<std::string> m_languages;
    std::vector<LangListCell*> m_cells; // in the table's row
    Size m_gridSize;
    int m_selected = none;
    static constexpr int none = 999;
};
