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

    /** Those of that name in a table of another form: their attributes, and what stands between their tags as "text". */
    static List<Doc> elements(Path file, String name)
    {
        List<Doc> elements = new ArrayList<>();
        try
        {
            SAXParserFactory.newDefaultInstance().newSAXParser().parse(file.toFile(), new DefaultHandler() {
                private Doc element;

                @Override
                public void startElement(String uri, String localName, String tag, Attributes attributes)
                {
                    element = read(attributes);
                    if (tag.equals(name))
                    {
                        elements.add(element);
                    }
                }

                @Override
                public void characters(char[] text, int start, int length)
                {
                    element.set("text", element.text("text") + new String(text, start, length));
                }

                @Override
                public void endElement(String uri, String localName, String tag)
                {
                    element = new Doc(); // what follows is nobody's
                }
            });
        }
        catch (IOException | SAXException | ParserConfigurationException error)
        {
            DataFiles.complain(file + ": " + error.getMessage());
        }
        return elements;
    }

    private static Doc read(Attributes attributes)
    {
        Doc row = new Doc();
        for (int i = 0; i < attributes.getLength(); i++)
        {
            row.put(attributes.getQName(i), attributes.getValue(i));
        }
        return row;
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
                Doc row = read(attributes);
                group.add(row);
                rows.putIfAbsent(row.text("id"), row);
            }
        }
    }
}
