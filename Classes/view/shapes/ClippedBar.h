#pragma once

class CCClipNode;
class Node;

/** Puts a layout's bar into a clip of its size, in its place. The clip's width then is what is seen of it. */
CCClipNode* clipBar(Node* bar);
