/*
 * Checks three services against objects built in memory: handing a value to the components that
 * take its type, getting the one shared event system, and looking up or building menu nodes along
 * slash-separated paths. The tests share no state of their own. The event system test must store
 * its template before it first asks the provider, since every later request returns the same
 * instance.
 */
using DezoCore.Assignables;
using DezoCore.EventSystems;
using DezoCore.Menu;
using Stagehand.UI;
using Tests.Engine;

namespace Tests.Foundation;

public sealed class CoreTests : TestSession
{
    sealed class Eater : Component, IAssignable<string>
    {
        public string Last { get; private set; } = "";

        public void Assign(string value) => Last = value;
    }

    [Fact]
    public void A_value_reaches_every_component_that_takes_it()
    {
        // The inactive child is what tells the two values of the last argument of AssignInChildren
        // apart: false passes it by, true reaches it.
        SceneObject root = new("root"), child = new("child", root), off = new("off", root) { IsActive = false };
        Eater[] eaters = [root.Add<Eater>(), root.Add<Eater>(), child.Add<Eater>(), off.Add<Eater>()];
        AssignableUtil.Assign("apple", root);
        Assert.Equal(["apple", "apple", "", ""], eaters.Select(eater => eater.Last));
        AssignableUtil.AssignInChildren("plum", root, false);
        Assert.Equal(["plum", "plum", "plum", ""], eaters.Select(eater => eater.Last));
        // Here the start is a component rather than a scene object. Its owner is the root, so the
        // whole tree gets the value.
        AssignableUtil.AssignInChildren("pear", eaters[1], true);
        Assert.Equal(["pear", "pear", "pear", "pear"], eaters.Select(eater => eater.Last));
        // A missing target and a type that no component takes both pass silently, which is why
        // "pear" is still there.
        AssignableUtil.AssignInChildren("nut", (SceneObject?)null, true);
        AssignableUtil.AssignInChildren(5, root, true);
        Assert.Equal("pear", eaters[0].Last);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void There_is_one_event_system_for_all_scenes(bool isInContent)
    {
        if (isInContent)
        {
            SceneObject template = SceneObject.OffStage("own");
            template.Add<EventSystem>();
            MemoryAssets assets = new();
            assets.Put("named/EventSystem", AssetFormats.Template, AssetWriter.WriteTemplate(template));
            Assets.Add(assets);
        }
        EventSystem system = EventSystemProvider.EventSystem;
        Assert.Equal((isInContent ? "own" : "EventSystem", Scene.Kept), (system.Name, system.SceneObject.Scene));
        Assert.Equal(!isInContent, system.Find<PointerInput>() is not null);
        Assert.Same(system, EventSystemProvider.EventSystem);
        Assert.Same(system, EventSystem.Current);
    }

    [Fact]
    public void Menus_are_found_and_made_along_their_path()
    {
        Node root = new() { Name = "root" };
        Node b = Node.FindOrCreate(root, "A/B")!;
        Assert.Null(Node.Find(root, "A/B/C"));
        // An empty step in a path matches nothing, while a path that is empty as a whole means the
        // starting node itself.
        Assert.Null(Node.Find(root, "A//B"));
        Node c = Node.FindOrCreate(root, "A/B/C")!;
        c.HotKey = "K";
        Assert.Same(c, Node.Find(b, "C"));
        Assert.Same(b, c.Parent);
        Assert.Equal(("A/B/C", "A/B/C K", ""), (c.Path, c.PathWithHotKey, root.PathWithHotKey));
        Assert.Same(root, Node.Find(root, ""));
        Assert.Equal((-1, "Tools/Bake", "%b"), new ItemAttribute("Tools/Bake", Key.Ctrl + "b", Sort.Above) is var item ? (item.Sort, item.Path, item.HotKey) : default);
    }
}
