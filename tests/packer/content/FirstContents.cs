using Content;
using Content.App;
using DezoApp.Pastimes;
using Packer;

namespace Tests.Packer;

/// <summary>What people write who make their first content. Each has a mistake, in the line that says so.</summary>
static class FirstContents
{
    public static void MainScene(Workbench bench)
    {
        Contents.Add<Pimbly.ContentInfo>(bench, "nursery", mainScene: "Rom"); // wrong
        bench.Scene("content/nursery/Room.scene", static () => [BuildRoom()]);
    }

    public static void ClassOfAnother(Workbench bench)
    {
        Contents.AddSettings(bench);
        foreach (string name in (string[])["nursery", "yard"])
            bench.Scene($"content/{name}/Room.scene", static () => [BuildRoom()]);
        Contents.Add<Pimbly.ContentInfo>(bench, "nursery", mainScene: "Room");
        Contents.Add<Pimbly.ContentInfo>(bench, "yard", mainScene: "Room"); // wrong
    }

    public static void SceneTwice(Workbench bench)
    {
        bench.Scene("content/nursery/Room.scene", static () => [BuildRoom()]);
        bench.Scene("content/nursery/Room.scene", static () => [BuildRoom()]); // wrong
    }

    public static void NoController(Workbench bench) =>
        bench.Scene("content/nursery/Room.scene", static () => [Author.Object("room")]); // wrong

    public static void ItsOwnPart(Workbench bench) =>
        bench.Template("content/nursery/Bear.template", () => Author.Asset<SceneObject>("content/nursery/Bear.template")); // wrong

    public static void Colour(Workbench bench) => Build(bench, static room =>
    {
        StageSet.AddCamera(room, background: "#CFE9E"); // wrong
    });

    public static void ColourInTable(Workbench bench) => Build(bench, static room =>
    {
        StageSet.AddCamera(room, background: "#CFE9E6").Background = Colours.Wall;
    });

    static class Colours
    {
        public static readonly Color Wall = Color.Parse("green"); // wrong
    }

    public static void Drawing(Workbench bench) => Build(bench, room =>
    {
        bench.Place(bench.Drawing("tosy")["ball"], room); // wrong
    });

    public static void Group(Workbench bench) => Build(bench, room =>
    {
        bench.Place(bench.Drawing("toys")["blal"], room); // wrong
    });

    public static void Sound(Workbench bench) => Build(bench, static room =>
    {
        room.Answers(null, "bear-helo"); // wrong
    });

    public static void Picture(Workbench bench) => Build(bench, static room =>
    {
        room.Name = Author.Asset<Texture>("content/nursery/bear.png").Name; // wrong
    });

    public static void Text(Workbench bench) => Build(bench, static room =>
    {
        room.Name = Texts.InEnglish("Animals", "baer"); // wrong
    });

    public static void Table(Workbench bench) => Build(bench, static room =>
    {
        room.Name = Texts.InEnglish("Anmials", "bear"); // wrong
    });

    public static void Nothing(Workbench bench) => Build(bench, static room =>
    {
        room.Find<SoundSource>()!.Volume = 1; // wrong
    });

    static void Build(Workbench bench, Action<SceneObject> fill) => bench.Scene("content/nursery/Room.scene", () =>
    {
        SceneObject room = BuildRoom();
        fill(room);
        return [room];
    });

    static SceneObject BuildRoom() => Author.Add<PastimeSceneController>(Author.Object("room")).SceneObject;
}
