#pragma once

class Node;
class Sprite;

/**
 * Adds the ground that tells a quality and the picture on it, which is given back. Each is fitted to a square
 * of its size: a ground of 0 stays as it is painted, and a picture of 0 is as large as the ground.
 */
Sprite* addOnGround(Node* holder, int quality, int groundSize, Sprite* picture, int pictureSize = 0);
