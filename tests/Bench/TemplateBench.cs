/*
 * Measures two costs of a screen written as XML: reading the template, and building nodes from one
 * already read. Run starts the loop, gives both measurements the same in-memory Page, and stops
 * the loop at the end.
 */
using System.Text;

namespace Nerith.Bench;

static class TemplateBench
{
    public static void Run(Report report)
    {
        Loop.Start();
        // 300 nodes as screens have them: rows of a picture, two texts and a button.
        var page = new Page("""
            <CanvasGroup fill="0">
              <Image each="1..60" name="row{each}" size="612 64" color="#EDF3F8">
                <Image name="icon" at="left" offset="8 0" size="48" keepsAspect="true"/>
                <Text name="title" at="left" offset="64 10" size="400 24" style="label">アイテム {each}</Text>
                <Text name="count" at="left" offset="64 -12" size="400 20" style="note">×{each}</Text>
                <Button name="btnUse" at="right" offset="-16 0" size="96 40"/>
              </Image>
            </CanvasGroup>
            """);
        report.Time("reading a template of 300 nodes", () => Templates.Read(page), 20);
        var template = Templates.Read(page);
        // The template was read once beforehand, so only building and removing count here.
        // DestroyNow is part of the measured time and leaves no screen standing.
        report.Time("making a screen of 300 nodes from its template", () => template.Instantiate().DestroyNow(), 5);
        Loop.Stop();
    }

    sealed class Page(string xml) : AssetFile("page.xml")
    {
        public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(xml));

        public override object? Load(Type type, string path) => null;
    }
}
