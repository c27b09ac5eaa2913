#pragma once

#include "Ext/Bindings.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "model/EquipmentInfo.h"

#include <array>
#include <string>

class SpriteBatch;

// How the bag and the sites show a piece of equipment.

/** The labels of a piece's properties: the first one's is the first. */
using PropertyLabels = std::array<Bound<CCLabelQJ>, EquipmentInfo::mostProperties>;

/** The names and values, "+12.50%"; labels without a property stay as they are. */
void showProperties(const EquipmentInfo& piece, const PropertyLabels& names, const PropertyLabels& values);
void clearProperties(const PropertyLabels& names, const PropertyLabels& values);

/** "Lv. 5" */
std::string levelOf(const EquipmentInfo& piece);

/** On the ground of its quality, which with 0 has a size of its own. */
void addPiece(Node* holder, const EquipmentInfo& piece, int groundSize, int pictureSize);

/** Crystal gear sparkles in the colour of its quality. */
void showCrystalSparkle(Node* holder, int quality, float scale);

/** For the many tiles of a background: all of that frame's texture. */
SpriteBatch* addTileBatch(Node* parent, const std::string& frame);
