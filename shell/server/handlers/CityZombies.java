package server.handlers;

import server.Doc;
import server.Feature;
import server.Goods;

/** The zombies that walk through the city. Each brings wood. */
public final class CityZombies extends Feature
{
    private static final int WOOD = 50;

    private int count = 3;

    @Override
    protected void register()
    {
        on("get.click.zombie.info", params -> Doc.of("zombieNum", count));
        on("click.zombie", params -> {
            count = Math.max(count - 1, 0);
            grant(Goods.of(Goods.WOOD, WOOD));
            return Doc.of("zombieNum", count, "value", WOOD, "wood", owned(Goods.WOOD));
        });
    }
}
