using System.Runtime.CompilerServices;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoNavigation;

namespace Tests.Crew;

/// <summary>All that children can really choose, tried on by strangers.</summary>
public sealed class DressingRoomTests : TestSession
{
    readonly CharacterCreatorController m_Creator;
    readonly ItemView[] m_Views;

    public DressingRoomTests() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
    {
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(Session.Settings.ContentFolder, bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        m_Creator = Scene.FindAnywhere<CharacterCreatorController>(includeInactive: true)!;
        m_Views = [.. m_Creator.Steps.OfType<ItemStepController>().Select(static step => step.ItemView = new SceneObject("view", step.SceneObject).Add<ItemView>()).Cast<ItemView>()];
        m_Creator.SceneObject.IsActive = true;
    }

    [Fact]
    public void Every_stranger_finds_itself_in_every_step_and_can_become_anybody()
    {
        CrewCharacter? shown = null;
        m_Creator.CharacterPreviewGenerated += character => shown = character;
        for (int stranger = 0; stranger < 4; stranger++)
        {
            m_Creator.CreateNewCharacter(null);
            foreach (ItemView view in m_Views)
            {
                string step = view.SceneObject.Parent!.Name;
                Until("the character is there", () => m_Creator.CharacterPreview is not null);
                string before = m_Creator.CharacterDefinition.ToJson(true);
                view.Show(false);
                Tick(5);
                Assert.True(view.Selected >= 0, $"{step} doesn't know what it wears: {before}");
                // Whoever only looks changes nothing.
                string after = m_Creator.CharacterDefinition.ToJson(true);
                Assert.True(before == after, $"{step} made {before} into {after}");
                int count = view.Details.Length;
                Assert.True(count > 1, step);
                view.RequestAll();
                Until($"{step} shows all", () => view.Answers.Count == count);
                int chosen = Chance.Range(0, count);
                view.Choose(chosen);
                if (view.Colors.Length > 0)
                    view.Turn(Chance.Range(0, view.Colors.Length));
                Tick(20);
                view.Hide(false);
                view.Show(false);
                Assert.True(chosen == view.Selected, $"{step}: {chosen} was chosen and {view.Selected} is worn");
                view.Hide(false);
            }
        }
        foreach (ItemView view in m_Views)
            view.ClearAllItemOptions();
        Assert.Empty(TakeLog());
    }
}
