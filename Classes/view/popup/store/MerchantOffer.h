#pragma once

class MerchantToolInfo;
class Node;

// What the travelling merchant's view and its rows show of an offer alike.

/** The largest sides of its parts. */
struct MerchantPictureSizes
{
    int ground;
    int resource;
    int equipment;
};

/** Adds the picture on the ground of its quality. */
void addMerchantPicture(Node* holder, const MerchantToolInfo& offer, const MerchantPictureSizes& sizes);
/** What it costs elsewhere, or 0 when nobody knows. */
int usualMerchantPrice(const MerchantToolInfo& offer);
/** Not with a resource but with pieces of an item. */
bool isPaidWithItems(const MerchantToolInfo& offer);
/** The item that is paid with, small and framed. */
Node* createPayingItem(int itemId);
bool isBestMerchantOffer(const MerchantToolInfo& offer);
