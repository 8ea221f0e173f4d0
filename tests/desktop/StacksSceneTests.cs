using Desktop.Scenes;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Pieces;

namespace Tests.Desktop;

public sealed class StacksSceneTests : TestSession
{
    readonly Dictionary<string, Piece> m_Toys;

    public StacksSceneTests()
    {
        StacksScene.Open();
        Until("the toys are there", static () => Scene.FindAnywhere<Piece>() is not null);
        m_Toys = Scene.FindAllAnywhere<Piece>().ToDictionary(static toy => toy.SKU);
        Tick(30);
    }

    void Carry(Vector2 from, Vector2 to)
    {
        void Finger(FingerPhase phase, Vector2 place)
        {
            Input.Post(new FingerInput(1, phase, Camera.Main!.SceneToScreen(place.AsVector3()).AsVector2()));
            Tick();
        }
        Finger(FingerPhase.Began, from);
        for (int i = 1; i <= 60; i++)
            Finger(FingerPhase.Moved, Vector2.Lerp(from, to, Math.Min(1, i / 30f)));
        Finger(FingerPhase.Ended, to);
    }

    Vector2 At(string toy) => m_Toys[toy].Moveable!.Position;

    [Fact]
    public void A_plate_eats_the_apple_and_leaves_its_hat()
    {
        Carry(At("hat-wool"), At("apple") + new Vector2(0, 1.2f));
        Assert.Same(m_Toys["apple"].Socket, m_Toys["hat-wool"].Socketable!.Socket);
        Assert.Empty(Scene.FindAllAnywhere<Raindrop>());
        Vector2 plate = Scene.FindAllAnywhere<Transform>().Single(static at => at.Name == "plate" && at.Find<DezoCore.Depth.Layer>() is not null).Position.AsVector2();
        Carry(At("apple") - new Vector2(0, 0.4f), plate + new Vector2(0, 0.5f));
        Assert.Equal(7, Scene.FindAllAnywhere<Raindrop>().Length);
        Assert.False(m_Toys["apple"].SceneObject.IsActiveInTree);
        Until("the hat lies on the floor, or on what stands there", () => m_Toys["hat-wool"].Socketable!.Root.Socket?.Name == "floor");
        Until("the crumbs are gone", static () => Scene.FindAllAnywhere<Raindrop>().Length == 0);
    }

    /// <summary>It swings with what carries it, and only the lowest has a shadow.</summary>
    [Fact]
    public void Who_rides_belongs_to_the_stack()
    {
        Carry(At("ball"), At("crate") + new Vector2(0, 1));
        Carry(At("hat-tall"), At("ball") + new Vector2(0, 1.2f));
        Tick(30);
        Assert.Equal("crate ball hat-tall", Describe("crate"));
        static float Shadow(Piece toy) => toy.SceneObject.FindChild("shadow")!.Transform.LocalScale.X;
        Assert.Equal((1, 0, 0), (Shadow(m_Toys["crate"]), Shadow(m_Toys["ball"]), Shadow(m_Toys["hat-tall"])));

        Transform ball = m_Toys["ball"].FindAllBelow<Transform>().First(static part => part.Name == "ball-body"), hat = m_Toys["hat-tall"].Transform;
        float farthest = 0;
        Vector2 crate = At("crate") - new Vector2(0, 0.2f);
        Input.Post(new FingerInput(1, FingerPhase.Began, Camera.Main!.SceneToScreen(crate.AsVector3()).AsVector2()));
        for (int i = 0; i < 60; i++)
        {
            Tick();
            farthest = Math.Max(farthest, Math.Abs(Angles.Difference(0, hat.Angles.Z)));
            Vector2 place = crate + new Vector2(Math.Min(i, 20) * 0.15f, Math.Min(i, 20) * 0.1f);
            Input.Post(new FingerInput(1, FingerPhase.Moved, Camera.Main.SceneToScreen(place.AsVector3()).AsVector2()));
        }
        Assert.InRange(farthest, 3, 60);
        Assert.Equal(0, Angles.Difference(0, ball.LocalAngles.Z), 0.001f);
        Assert.Equal("crate ball hat-tall", Describe("crate"));

        // When the lowest leaves play, the others stay.
        Assert.True(PieceManager.Instance!.StashPiece(m_Toys["crate"]));
        Assert.Equal(("crate", "ball hat-tall", "air"), (Describe("crate"), Describe("ball"), m_Toys["ball"].Socketable!.Socket?.Name));
    }

    string Describe(string lowest)
    {
        List<string> names = [];
        StackUtil.ForEachPiece(m_Toys[lowest], piece => names.Add(piece.SKU));
        return string.Join(" ", names);
    }
}
