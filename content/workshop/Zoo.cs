using Content.Playset;
using DezoApp;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Workshop;

/// <summary>All animals, sitting above and standing below, for whoever works on their bodies: <c>./play --scene animals</c>.</summary>
sealed class Zoo : IContent
{
    const float Width = 12.8f, Ground = -3.4f, Bench = 0.4f, Step = 2;

    static readonly string[] s_Animals = [.. Nature.All];

    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Animals.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        PlaysetStage stage = new("animals", Width);
        stage.Camera.Background = Color.Parse("#BFE3E6");
        Author.Add<ViewFit>(stage.Camera.SceneObject);
        Animals animals = new(bench, stage, new Sounds(stage.Root));
        Vector2 place = new(-Step * (s_Animals.Length - 1) / 2, Bench);
        foreach (string animal in s_Animals)
        {
            animals.Add(animal, Stacks.AddSeat(stage.Scenery, "seat", place), 0);
            place.X += Step;
        }
        Socket floor = stage.AddGround("floor", new(-8, Ground), new(8, Ground));
        for (int i = 0; i < s_Animals.Length; i++)
            animals.Add(s_Animals[i], floor, Step * (i - (s_Animals.Length - 1) / 2f));
        return stage.Finish();
    }
}
