package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;

/** What the lord's skills add to an effect, counted as the game counts it. */
public final class Lord extends Feature
{
    private static final int PASSIVE = 0; // a skill's "type"

    @Override
    protected void register()
    {
        onEffect(this::ofSkills);
    }

    private static List<String> listOf(Doc row, String key)
    {
        return List.of(row.text(key).split("\\|"));
    }

    private double ofSkills(int effect)
    {
        double sum = 0;
        for (Doc general : player().list("userGenerals"))
        {
            for (Doc tree : general.list("ability"))
            {
                sum += rows("sk").stream().mapToDouble(skill -> share(skill, tree.integer(skill.text("id")), effect)).sum();
            }
        }
        return sum;
    }

    private static double share(Doc skill, int level, int effect)
    {
        int index = listOf(skill, "para1").indexOf(String.valueOf(effect));
        if (level < 1 || index < 0 || skill.integer("type") != PASSIVE)
        {
            return 0;
        }
        double value = skill.groups("base").get(index)[0] + (level - 1) * skill.groups("add").get(index)[0];
        return skill.integer("type_value") == 0 ? value / 100 : value;
    }
}
