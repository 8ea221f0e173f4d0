using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Home;
using DezoCrew.Rigs;
using PaperTheatre;
using Tests.AppShell;

namespace Tests.Crew;

/// <summary>The dressing room as children find it: full of things that want to be touched.</summary>
public sealed class DressingVisitTests : PackedGame
{
    readonly CharacterCreatorView m_View;
    readonly List<string> m_Heard = [];

    public DressingVisitTests()
    {
        UntilTitle(limit: 5);
        Beginning.OpenTitle("friends");
        Until("home is there", static () => Current is CrewHomeSceneController && Navigator.IsReady);
        Session.Sound.Began += sound => m_Heard.Add(sound.Clip!.Name);
        Tap("cabin-drop");
        Until("the dressing room is there", static () => Current is CharacterCreatorSceneController && Navigator.IsReady);
        m_View = Current!.FindBelow<CharacterCreatorView>()!;
        Until("the hub is there", () => m_View.BackButton is not null && m_View.CurrentView is HubStepView);
        Tick(60);
    }

    void OpenList(PlainItemStepView step)
    {
        m_View.Show(step, animated: true);
        Until("the list is there", () => m_View.CurrentView == step);
        Tick(90);
    }

    /// <summary>Behind the lists there are a basket, pictures and a chest of drawers.</summary>
    [Fact]
    public void Every_card_can_be_chosen_whatever_stands_behind_it()
    {
        foreach (PlainItemStepView step in (PlainItemStepView[])[Find<HeadShapeView>(), Find<HatStepView>()])
        {
            OpenList(step);
            for (int i = 0; i < 3; i++)
            {
                PlainItemStepView.OptionData lowest = step.ItemOptions.Where(static option => option.Shown.Transform.Position.Y > -2.2f).MinBy(static option => option.Shown.Transform.Position.Y)!;
                Tap(lowest.Shown.Name);
                Assert.Equal(lowest.Index, step.SelectedObjectIndex);
                Tick(60);
            }
        }
    }

    [Fact]
    public void Whoever_chooses_hair_sees_it_and_afterwards_the_scarf_again()
    {
        CharacterCreatorController creator = Current!.FindBelow<CharacterCreatorController>()!;
        CrewCharacterDefinition friend = GuestTests.Make("round", "hat-crown");
        CrewCharacterDefinitionUtil.UpdateDefinition(friend.Parts![0],
            [new() { Identifier = "cover-back", Part = new() { Identifier = "cover-all-back" } }, new() { Identifier = "cover-front", Part = new() { Identifier = "cover-turban" } }]);
        creator.EditCharacter(friend, null);
        AssertWorn("cover-turban", "hat-crown");
        foreach ((PlainItemStepView step, string[] worn) in ((PlainItemStepView, string[])[])[(Find<HairStepView>(), ["hair-waves"]), (Find<HeadCoveringStepView>(), ["cover-wrap"])])
        {
            OpenList(step);
            Tap(step.ItemOptions[step.SelectedObjectIndex + 1].Shown.Name);
            AssertWorn(worn);
            m_View.ShowCharacterHub();
            AssertWorn(step is HairStepView ? "cover-turban" : "cover-wrap", "hat-crown");
        }

        // Of what can be on a head.
        void AssertWorn(params string[] expected)
        {
            Tick(90);
            string[] seen = [.. Find<CharacterPreview>().PreviewCharacter!.FindAllBelow<CrewPart>().Select(static part => part.Identifier!)
                .Where(static part => part is not "cover-all-back" && part.Split('-') is ["hair" or "cover" or "hat", ..])];
            Assert.Equal(expected, seen.Select(static part => string.Join('-', part.Split('-')[..2])).Distinct());
        }
    }

    /// <summary>They fly on when it is gone, and with it while the wheel turns.</summary>
    [Fact]
    public void No_picture_on_the_wheel_covers_the_stars_of_a_gift()
    {
        HubStepView hub = Find<HubStepView>();
        HubStepView.ViewOptionHolderData[] options = [.. hub.HolderMap.Values];
        Assert.NotEmpty(hub.HubIconsWithExpandedContent);
        foreach (HubStepView.ViewOptionHolderData option in hub.HubIconsWithExpandedContent)
        {
            hub.WheelView!.ScrollTo(options[(Array.IndexOf(options, option) + 1) % options.Length].Holder, isAnimated: false);
            Tick();
            HubIconGift gift = option.Holder.FindBelow<HubIconGift>()!;
            ParticleSystem stars = gift.CircleParticles!;
            gift.Hide();
            hub.WheelView.ScrollTo(option.Holder, isAnimated: true);
            for (Until("stars fly", () => stars.Count > 0); stars.Count > 0; Tick())
            {
                Vector3 place = stars.Transform.Position;
                Assert.True(Vector2.Distance(gift.Transform.Position.AsVector2(), place.AsVector2()) < 0.01f);
                Assert.All(options, other => Assert.All(other.Holder.FindAllBelow<MeshRenderer>(), picture => Assert.True(place.Z < picture.Transform.Position.Z)));
            }
        }
    }

    /// <summary>Under the awning nobody would see it.</summary>
    [Fact]
    public void What_is_chosen_rests_in_the_middle_of_its_window()
    {
        foreach (PlainItemStepView step in m_View.ViewOptions.Select(static option => option.StepView).OfType<PlainItemStepView>())
        {
            OpenList(step);
            ScrollView list = step.ItemScroller!;
            // What is new is shown first.
            if (!step.ItemOptions.Any(static option => option.IsNewContent))
                AssertInTheMiddle();
            foreach (int end in (int[])[0, step.ItemOptions.Count - 1])
            {
                step.SelectItemOption(end, animated: false);
                list.ScrollTo(list.SelectedGameObject, animated: true);
                Tick(120);
                AssertInTheMiddle();
            }

            void AssertInTheMiddle()
            {
                float distance = list.SelectedObject!.Cell.Transform.Position.Y - list.ScrollCenter;
                Assert.True(Math.Abs(distance) < 0.15f, $"{step.Name}: {list.SelectedIndex} rests {distance} from the middle.");
            }
        }
    }

    [Fact]
    public void Nothing_is_seen_of_the_frame_when_its_card_has_been_pulled_out_of_sight()
    {
        foreach (PlainItemStepView step in m_View.ViewOptions.Select(static option => option.StepView).OfType<PlainItemStepView>())
        {
            OpenList(step);
            ScrollView list = step.ItemScroller!;
            Bounds seen = list.SceneObject.Parent!.FindBelow<MaskCreator>()!.MaskRenderer!.Bounds;
            for (int chosen = 0; chosen < step.ItemOptions.Count; chosen++)
            {
                step.SelectItemOption(chosen, animated: false);
                foreach (int other in ((int[])[chosen - 2, chosen + 2]).Where(other => other >= 0 && other < step.ItemOptions.Count))
                {
                    list.ScrollTo(step.ItemOptions[other].Shown, animated: false);
                    Tick(60);
                    Bounds frame = list.SelectedStateObject!.Find<MeshRenderer>()!.Bounds;
                    Assert.True(frame.Min.Y > seen.Max.Y || frame.Max.Y < seen.Min.Y, $"{step.Name}: the frame of {chosen} is seen beside {other}.");
                }
            }
        }
    }

    /// <summary>Hair and hats, collars and soles, wheels and flags, whoever is dressed.</summary>
    [Theory]
    [InlineData("tall", "puffs", "cover-wrap", null)]
    [InlineData("round", "cloud", null, "wheelchair-star")]
    [InlineData("small", "braids", "cover-kippah", "wheelchair-sun")]
    public void The_frame_around_what_is_chosen_covers_nothing_of_it(string build, string hair, string? cover, string? wheelchair)
    {
        CrewCharacterDefinition friend = GuestTests.Make(build, wheelchair: wheelchair);
        CharacterCreatorController creator = Current!.FindBelow<CharacterCreatorController>()!;
        CrewCharacterDefinitionUtil.UpdateDefinition(creator.GetCharacterPart(friend),
        [
            .. ((string[])["back", "top", "low", "front"]).Select(place => Wear($"hair-{place}", CrewAssetCatalog.LoadSync<SceneObject>($"hair-{hair}-{place}")?.Name)),
            Wear("cover-back", cover is "cover-wrap" ? "cover-all-back" : null), Wear("cover-front", cover),
        ]);
        creator.EditCharacter(friend, null);
        List<string> covered = [];
        foreach (PlainItemStepView step in m_View.ViewOptions.Select(static option => option.StepView).OfType<PlainItemStepView>())
        {
            m_View.Show(step, animated: false);
            Until("the list is there", () => m_View.CurrentView == step && step.ItemOptions.Count > 0);
            ScrollView list = step.ItemScroller!;
            foreach (PlainItemStepView.OptionData[] seen in step.ItemOptions.Chunk(3))
            {
                list.ScrollTo(seen[seen.Length / 2].Shown, animated: false);
                Until("the pictures are there", () => Array.TrueForAll(seen, static option => option is { IsPlaceholder: false, ShouldOptionLoad: false }));
                // Hair swings when the list jumps.
                Tick(90);
                foreach (PlainItemStepView.OptionData option in seen)
                {
                    step.SelectItemOption(option.Index, animated: false);
                    if (IsCovered(option.Shown, list.SelectedStateObject!))
                        covered.Add($"{step.Name} {option.Index}");
                }
            }
            // Who is small looks small, and all stand on the same ground.
            if (step is BodyStepView)
                Assert.Single(step.ItemOptions.Select(static option => option.Shown.FindBelow<CrewCharacter>()!.Transform).Select(static body => (body.Scale.Y, body.LocalPosition)).Distinct());
        }
        Assert.Empty(covered);

        static CrewCharacterDefinition.CrewSlotDefinition Wear(string slot, string? part) => new() { Identifier = slot, Part = part is null ? null : new() { Identifier = part } };
    }

    /// <summary>Whether any corner of a picture lies on the frame around it, or beyond.</summary>
    static bool IsCovered(SceneObject picture, SceneObject frame)
    {
        const float Rounding = 1e-6f;
        Mesh ring = frame.Find<MeshFilter>()!.SharedMesh!;
        Vector2[] edges = [.. ring.Indices.ToArray().Select(corner => frame.Transform.ToScenePoint(ring.Vertices[corner]).AsVector2())];
        Bounds whole = frame.Find<MeshRenderer>()!.Bounds;
        foreach (MeshRenderer part in picture.FindAllBelow<MeshRenderer>())
        {
            foreach (Vector3 corner in part.IsOn && part.Find<MeshFilter>()?.SharedMesh is { } mesh ? mesh.Vertices : [])
            {
                Vector2 place = part.Transform.ToScenePoint(corner).AsVector2();
                if (place.X < whole.Min.X || place.Y < whole.Min.Y || place.X > whole.Max.X || place.Y > whole.Max.Y)
                    return true;
                for (int i = 0; i < edges.Length; i += 3)
                {
                    (float a, float b, float c) = (Side(edges[i], edges[i + 1], place), Side(edges[i + 1], edges[i + 2], place), Side(edges[i + 2], edges[i], place));
                    if (Math.Min(a, Math.Min(b, c)) > Rounding || Math.Max(a, Math.Max(b, c)) < -Rounding)
                        return true;
                }
            }
        }
        return false;

        // On which side of a line the point is: twice the area between them.
        static float Side(Vector2 from, Vector2 to, Vector2 point) => (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
    }

    [Fact]
    public void Nothing_clicks_in_the_dark_before_the_room_is_seen()
    {
        Assert.Contains("creator", m_Heard);
        Assert.DoesNotContain(m_Heard, static name => name.StartsWith("wheel-tick", StringComparison.Ordinal));
        WheelView wheel = m_View.FindAllBelow<WheelView>().First(static wheel => wheel.SceneObject.IsActiveInTree);
        wheel.Signal!.Lock(wheel, SignalType.Self);
        wheel.ScrollTo(1);
        Until("a wheel that turns clicks", () => m_Heard.Exists(static name => name.StartsWith("wheel-tick", StringComparison.Ordinal)), limit: 2);
    }

    [Fact]
    public void Each_animal_lends_its_own_voice()
    {
        VoiceStepView voices = OpenVoices();
        foreach (PlainItemStepView.OptionData option in voices.ItemOptions)
        {
            voices.ItemScroller!.ScrollTo(option.Shown, animated: false);
            Tick(60);
            m_Heard.Clear();
            Tap(option.Shown.Name);
            Tick(90);
            string[] said = [.. m_Heard.Where(static name => name.StartsWith("voice-", StringComparison.Ordinal))];
            // The animal says hello, and then the friend laughs.
            Assert.Contains(said, static name => !name.Contains("hello"));
            Assert.All(said, name => Assert.StartsWith(option.Shown.Name.Replace(' ', '-'), name));
        }
    }

    VoiceStepView OpenVoices()
    {
        VoiceStepView voices = Find<VoiceStepView>();
        m_View.Show(voices, animated: true);
        Until("the list is there", () => m_View.CurrentView == voices);
        Tick(90);
        return voices;
    }

    [Fact]
    public void A_voice_is_tried_out_at_every_tap()
    {
        VoiceStepView voices = OpenVoices();
        string animal = voices.ItemOptions[voices.SelectedObjectIndex].Shown.Name;
        int heard = 0;
        Session.Sound.Began += sound => heard += sound.Clip!.Name.Contains("voice-") ? 1 : 0;
        for (int i = 1; i <= 3; i++)
        {
            Tap(animal);
            Tick(15);
            Assert.Equal(i, heard);
        }
    }

    [Fact]
    public void Nothing_is_opened_any_more_once_the_photo_is_taken()
    {
        Tap("eyewear");
        Until("the step is there", () => m_View.CurrentView is EyewearStepView);
        m_View.ShowCharacterHub();
        Tick(120);
        Tap("button-done");
        Tick(5);
        Tap("eyewear");
        Until("home is there", () =>
        {
            Assert.True(Current is CrewHomeSceneController || m_View.CurrentView is HubStepView);
            return Current is CrewHomeSceneController;
        });
    }

    static T Find<T>() where T : class => Current!.FindBelow<T>(includeInactive: true)!;
}
