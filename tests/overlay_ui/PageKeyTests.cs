using DezoStore;
using DezoStore.Dev;
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Overlay;

/// <summary>Every page, by somebody who has no mouse.</summary>
public sealed class PageKeyTests : TestSession
{
    readonly StoreLocalizationViewController m_Walker;

    public PageKeyTests() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
    {
        m_Walker = WalkScene.Open();
        m_Walker.IsEnabled = false;
    }

    [Fact]
    public void Whoever_has_the_keys_stands_out_and_Tab_leads_round_both_ways()
    {
        List<string> wrong = [];
        HashSet<Type> met = [];
        for (int i = 0; i < m_Walker.Views.Count; i++)
        {
            m_Walker.StartRoutine(m_Walker.GoToNextView());
            Tick(4);
            View view = m_Walker.View.View!;
            Dictionary<Control, ControlSight> atRest = view.FindAllBelow<Control>().ToDictionary(static control => control, static control => new ControlSight(control));
            List<Control> way = [];
            while (Go() is { } next && !way.Contains(next))
            {
                way.Add(next);
                met.Add(next.GetType());
                if (new ControlSight(next).IsLike(atRest[next]))
                    wrong.Add($"{view.Name}: nobody sees that '{next.SceneObject.Parent!.Name}/{next.Name}' has the keys");
            }
            for (int back = way.Count - 1; back >= 0; back--)
            {
                if (Go(isBack: true) != way[back])
                    wrong.Add($"{view.Name}: backwards, '{way[back].Name}' isn't reached when it should be");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(met.Count > 2);
    }

    Control? Go(bool isBack = false)
    {
        if (isBack)
            Input.Post(new KeyInput(KeyCode.Shift, true));
        Input.Post(new KeyInput(KeyCode.Tab, true));
        Input.Post(new KeyInput(KeyCode.Tab, false));
        if (isBack)
            Input.Post(new KeyInput(KeyCode.Shift, false));
        Tick(3);
        return EventSystem.Current!.Focused?.Find<Control>();
    }
}
