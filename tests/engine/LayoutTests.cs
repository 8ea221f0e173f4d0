using Stagehand.UI;

namespace Tests.Engine;

public sealed class LayoutTests : TestSession
{
    readonly SceneObject m_Canvas;

    public LayoutTests()
    {
        m_Canvas = new("canvas");
        m_Canvas.Add<Canvas>();
    }

    /// <summary>Reads "min preferred flexible" for each member, and answers with "start+size" for each.</summary>
    static string Arrange<T>(SceneObject parent, float size, string members, Action<T>? prepare = null) where T : LayoutGroup, new()
    {
        SceneObject row = new("row", parent);
        T group = row.Add<T>();
        (group.Padding, group.Spacing) = (new(10, 20, 10, 20), 5);
        prepare?.Invoke(group);
        bool isRow = group is HorizontalGroup;
        row.Transform.Size = new(size);
        foreach (string member in members.Split(", "))
        {
            float[] wanted = [.. member.Split(' ').Select(float.Parse)];
            LayoutElement element = new SceneObject(member, row).Add<LayoutElement>();
            if (isRow)
            {
                element.MinWidth = wanted[0];
                element.PreferredWidth = wanted[1];
                element.FlexibleWidth = wanted[2];
            }
            else
            {
                element.MinHeight = wanted[0];
                element.PreferredHeight = wanted[1];
                element.FlexibleHeight = wanted[2];
            }
        }
        Layout.Rebuild(row.Transform);
        return string.Join(' ', row.Transform.Children.Select(child => isRow
            ? $"{child.LocalPosition.X + child.Rect.X - row.Transform.Rect.X:0}+{child.Size.X:0}"
            : $"{row.Transform.Rect.Max.Y - child.LocalPosition.Y - child.Rect.Max.Y:0}+{child.Size.Y:0}"));
    }

    [Theory]
    [InlineData("everybody as wished", 300, "0 50 0, 0 60 0", "10+50 65+60")]
    [InlineData("too narrow: shrunk alike", 100, "0 50 0, 20 60 0", "10+25 40+40")]
    [InlineData("narrower than possible", 30, "40 50 0, 20 60 0", "10+40 55+20")]
    [InlineData("the rest is shared out", 235, "0 50 1, 0 50 3", "10+75 90+125")]
    public void Members_get_the_room_that_there_is(string _, float size, string members, string expected)
    {
        Assert.Equal(expected, Arrange<HorizontalGroup>(m_Canvas, size, members));
        Assert.Equal(expected, Arrange<VerticalGroup>(m_Canvas, size, members));
    }

    [Fact]
    public void What_is_left_over_goes_where_the_alignment_or_filling_says()
    {
        Assert.Equal("150+50 205+75", Arrange<HorizontalGroup>(m_Canvas, 300, "0 50 0, 0 75 0", group => group.Alignment = TextAlignment.MiddleRight));
        Assert.Equal("10+125 140+140", Arrange<HorizontalGroup>(m_Canvas, 300, "0 50 0, 0 65 0", group => group.FillsWidth = true));
        Assert.Equal("10+100 115+100", Arrange<VerticalGroup>(m_Canvas, 300, "0 50 0, 0 75 0", group => group.SetsHeight = false));
    }

    [Fact]
    public void A_text_makes_its_page_higher_also_unseen_and_at_once()
    {
        m_Canvas.Add<CanvasGroup>().Alpha = 0;
        SceneObject page = new("page", m_Canvas), neighbour = new("neighbour", m_Canvas);
        page.Add<VerticalGroup>().Padding = new(10);
        page.Add<ContentFitter>().Height = FitMode.Preferred;
        page.Transform.Size = new(120, 0);
        Label label = new SceneObject("text", page).Add<Label>();
        label.Settings = label.Settings with { Size = 20 };
        label.Text = "Igel";
        neighbour.Add<VerticalGroup>();
        Layout.Rebuild(page.Transform);
        float oneLine = page.Transform.Size.Y;
        Assert.Equal(label.PreferredHeight + 20, oneLine, 0.01f);

        Tick(2);
        label.Text = "Der Igel geht nach Hause";
        Assert.Equal(oneLine, page.Transform.Size.Y);
        Tick();
        Assert.Equal(oneLine * 3 - 40, page.Transform.Size.Y, 0.1f);
    }

    [Fact]
    public void A_rectangle_follows_its_anchors()
    {
        Transform parent = new SceneObject("parent", m_Canvas).Transform, child = new SceneObject("child", parent.SceneObject).Transform;
        parent.Size = new(200, 100);
        (child.AnchorMin, child.AnchorMax) = (new(0, 0), new(1, 0.5f));
        (child.OffsetMin, child.OffsetMax) = (new(10, 5), new(-20, -5));
        Assert.Equal((new Vector2(170, 40), new Vector2(-30, 2.5f)), (child.Size, child.SizeDelta - new Vector2(0, -12.5f)));
        parent.Size = new(300, 100);
        Assert.Equal(new Vector2(270, 40), child.Size);
        child.Pivot = new(0, 1);
        child.LocalPosition = new(0, 0, 3);
        parent.Pivot = new(0, 0);
        Assert.Equal(new Vector3(150, 50, 3), child.LocalPosition);

        Span<Vector3> corners = stackalloc Vector3[4];
        child.GetSceneCorners(corners);
        Assert.Equal(new Vector3(270, -40, 0), corners[3] - corners[1]);
    }
}
