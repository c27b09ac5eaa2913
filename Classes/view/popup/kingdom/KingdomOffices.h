#pragma once

#include "Ext/Bindings.h"
#include "engine/base/Geometry.h"
#include "model/OfficeInfo.h"

#include <functional>
#include <string>
#include <vector>

class CCLabelQJ;
class Node;
class ValueDict;

// What the screens of the kingdom have in common.

using Offices = std::vector<CCSafeObject<OfficeInfo>>;

/** In the table's order: the king's, eight officials', eight servants'. */
Offices readOffices();
/** Null when the table lacks it. */
OfficeInfo* findOffice(const Offices& offices, int id);
/** Whoever holds it, from an entry of the server's "officers". The rest of the entry is the screen's
 * business. */
void takeHolder(OfficeInfo& office, const ValueDict* entry);
/** By the same player as now: for a question about him. */
std::function<bool()> isStillHeld(OfficeInfo* office);

/**
 * The holder's portrait, or the office's own picture while it is vacant, in place of what the node holds.
 * With a size also the portrait that he has uploaded, once it is there.
 */
void showOfficePicture(const Bound<Node>& holder, const OfficeInfo& office, int uploadedSize = 0);

/** One of the up to three lines that tell what an office brings its holder. With more of them none shows. */
void showOfficeEffect(const OfficeInfo& office, size_t number, const Bound<CCLabelQJ>& text,
                      const Bound<Node>& row);

/** A column of tiles, each above the last, from one height to another; with the anchor that the tiles have.
 */
void stackTiles(Node* holder, const char* frame, float from, float to, const Point& anchor,
                float widening = 1);
/** The usual wall behind a panel, in the telephone's width or the tablet's. */
void addWall(Node* holder, float from, const Point& anchor);
