using Content.Playset;
using DezoPlayset.Pieces;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Stagings;

namespace Tests.Playset;

public sealed class RestoreTests : Playground
{
    PlaysetSceneRestorer Restorer => Root.Find<PlaysetSceneRestorer>()!;

    Piece AddStackable(string name, Vector2 place, Socket home)
    {
        Piece piece = AddToy(name, place, home);
        piece.SceneObject.Add<Socket>();
        return piece;
    }

    static Socket Top(Piece piece) => piece.Find<Socket>()!;

    [Fact]
    public void Pieces_come_back_without_those_that_others_bring()
    {
        Piece bear = AddStackable("bear", new(2, Ground), Floor);
        Piece hat = AddStackable("hat", new(2, Ground + 1), Top(bear));
        AddStackable("cup", new(2, Ground + 2), Top(hat));
        Piece lost = AddStackable("hat", new(-5, Ground), Floor);
        AddStackable("berry", new(-5, Ground + 1), Top(lost));
        Piece ball = AddStackable("ball", new(-2, Ground), Floor);
        Tick(10);
        Draw(1, Middle(ball), new(-3, 2), 20);
        Assert.Equal(Hand, ball.Socketable!.Socket);

        RestorableRootSocket.GlobalExcludeFromSaveCheck += piece => piece.SKU == "hat";
        Restorer.SaveState();
        foreach (Piece piece in Root.FindAllBelow<Piece>())
            piece.SceneObject.Destroy();
        Tick();
        Assert.Empty(Root.FindAllBelow<Piece>());

        PieceAttacherUtil.OverrideGetPiece += sku =>
        {
            Piece made = AddStackable(sku, default, Air);
            if (sku == "bear")
                AddStackable("hat", default, Top(made));
            return made;
        };
        Restorer.RestoreState();
        Assert.False(Restorer.HasStateToRestore);
        Dictionary<string, Piece> back = Root.FindAllBelow<Piece>().ToDictionary(static piece => piece.SKU);
        Assert.Equal(["ball", "bear", "berry", "cup", "hat"], back.Keys.Order());
        Assert.Equal([Floor, Top(back["bear"]), Top(back["hat"]), Floor, Air], ((string[])["bear", "hat", "cup", "berry", "ball"]).Select(name => back[name].Socketable!.Socket));
        Assert.Equal(2, back["bear"].Moveable!.Position.X, 0.01f);
        Assert.Equal(-5, back["berry"].Moveable!.Position.X, 0.01f);
        Assert.Equal(-3, back["ball"].Moveable!.Position.X, 0.3f);
    }

    [Fact]
    public void What_is_in_a_closed_box_is_found_again()
    {
        SceneObject box = Add(Scenery.SceneObject, "box"), place = PlaysetStage.AddLayer("place", box);
        Socket inside = Stacks.AddPlace(place);
        place.Add<RestorableRootSocket>().Identifier = 900;
        Piece hat = AddToy("hat", default, inside);
        box.IsActive = false;
        Restorer.SaveState();
        inside.Detach(hat);
        PieceAttacherUtil.OverrideGetPiece += _ => hat;
        Restorer.RestoreState();
        box.IsActive = true;
        Assert.True(inside.Contains(hat));
        Assert.Equal(inside.Position, hat.Moveable!.Position);
    }

    [Fact]
    public void One_part_that_is_wrong_doesnt_stop_the_others()
    {
        Part[] parts = [.. Enumerable.Range(0, 5).Select(number => Add(Root, $"part {number}").Add<Part>())];
        for (int i = 0; i < parts.Length; i++)
            (parts[i].Identifier, parts[i].State) = (900 + i, i);
        parts[1].Fails = true;
        Restorer.SaveState();
        Assert.Single(TakeLog());

        // In another playset it is as if there were no record.
        Stagehand.Scene elsewhere = Stagehand.Scene.Create("elsewhere");
        SceneObject other = SceneObject.OffStage("other");
        elsewhere.Add(other);
        PlaysetSceneRestorer foreign = other.Add<PlaysetSceneRestorer>();
        foreign.RestoreState();
        Assert.Equal((false, true), (foreign.HasStateToRestore, Restorer.HasStateToRestore));

        foreach (Part part in parts)
            part.State = -1;
        (parts[1].Fails, parts[2].Fails) = (false, true);
        parts[4].Identifier = parts[3].Identifier;
        Restorer.RestoreState();
        Assert.Equal([0, -1, -1, 3, -1], parts.Select(static part => part.State));
        Assert.Equal(2, TakeLog().Length);
        Assert.False(Root.FindBelow<SocketBlockerMap>()!.IsDisabled);
    }

    sealed class Part : Component, IRestorableSceneObject
    {
        public int Identifier { get; set; }
        public int State { get; set; }
        public bool Fails { get; set; }

        public object SaveState() => Fails ? throw new InvalidOperationException("It can't be saved.") : State;
        public void RestoreState(object? savedState) => State = Fails ? throw new InvalidOperationException("It can't be restored.") : (int)savedState!;
    }
}
