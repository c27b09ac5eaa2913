/*
 * Describes the bookmark panel, which is made only through create because its constructor is
 * private. Its first four fields hold the bookmark being edited, and the rest are the parts on the
 * screen that show or change it.
 */
#pragma once

#include "model/FavoriteTile.h"
#include "scene/world/BaseTileInfo.h"

class InputFieldMultiLine;
class Sprite;

/** Makes a bookmark of a tile, or changes one: its name and its kind. */
class AddFavorite : public BaseTileInfo
{
public:
    /** Without a kingdom it is that of the tile on show. */
    static AddFavorite* create(unsigned index, const std::string& name, FavoriteType type, int kingdom = -1);
    /* Defined in the source file, which includes the full types that are only declared here. */
    ~AddFavorite() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* memberName, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* handlerName) override;

private:
    AddFavorite(unsigned index, const std::string& name, FavoriteType type, int kingdom);
    bool init() override;
    void addNameField();
    void addTouchBox(const Bound<Node>& icon, FavoriteType type);

    void clickIcon(FavoriteType type);
    void keyPressedBtnOk(RefObject* sender, unsigned event);

    unsigned m_index;
    /* Starts as the opener's proposal and is replaced on confirming, if the field has any text. */
    std::string m_name;
    FavoriteType m_type;
    /* Holds -1 when the opener named no kingdom. */
    int m_kingdom;

    Bound<CCLabelQJ> m_titleNew;
    Bound<CCLabelQJ> m_location;
    Bound<CCLabelQJ> m_tapLabel;
    Bound<Node> m_editTitleNode;
    /* Made in code by addNameField, whereas the Bound fields are filled while the layout loads. */
    CCSafeObject<InputFieldMultiLine> m_nameField;
    Bound<CCLabelQJ> m_choLabel;
    Bound<Node> m_icon1;
    Bound<Node> m_icon2;
    Bound<Node> m_icon3;
    Bound<CCLabelQJ> m_iconLabel1;
    Bound<CCLabelQJ> m_iconLabel2;
    Bound<CCLabelQJ> m_iconLabel3;
    Bound<Sprite> m_selectSprite;
    Bound<Button> m_btnOk;
};
