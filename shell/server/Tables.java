package server;

import java.io.IOException;
import java.nio.file.Path;
import java.util.ArrayList;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import javax.xml.parsers.ParserConfigurationException;
import javax.xml.parsers.SAXParserFactory;
import org.xml.sax.Attributes;
import org.xml.sax.SAXException;
import org.xml.sax.helpers.DefaultHandler;

/** The game's own tables, so that no cost or time is written down twice. */
final class Tables
{
    private final Map<String, Doc> rows = new HashMap<>();
    private final Map<String, List<Doc>> groups = new HashMap<>();

    Tables(Path file)
    {
        try
        {
            SAXParserFactory.newDefaultInstance().newSAXParser().parse(file.toFile(), new Reader());
        }
        catch (IOException | SAXException | ParserConfigurationException error)
        {
            DataFiles.complain(file + ": " + error.getMessage());
        }
    }

    /** Null when there is none. */
    Doc row(String id)
    {
        return rows.containsKey(id) ? rows.get(id).copy() : null;
    }

    List<Doc> group(String name)
    {
        return groups.getOrDefault(name, List.of()).stream().map(Doc::copy).toList();
    }

    private final class Reader extends DefaultHandler
    {
        private List<Doc> group;

        @Override
        public void startElement(String uri, String localName, String name, Attributes attributes)
        {
            if (name.equals("Group"))
            {
                group = groups.computeIfAbsent(attributes.getValue("id"), id -> new ArrayList<>());
            }
            else if (group != null)
            {
                Doc row = new Doc();
                for (int i = 0; i < attributes.getLength(); i++)
                {
                    row.put(attributes.getQName(i), attributes.getValue(i));
                }
                group.add(row);
                rows.putIfAbsent(row.text("id"), row);
            }
        }
    }
}
