/*
 * Builds the scene in which a season is chosen. Build places the drawn room on one sheet, and the
 * helpers then look up its parts by name to make them move and answer taps, so the drawing has to
 * be placed before StirRoom runs. AddButton returns the small world it made, which StirSpring or
 * StirWinter brings to life. AddFlyer and FillRoom add what the placed room does not hold, and the
 * home button comes last.
 */
using Content.App;
using Content.Sky.Pictures;
using Content.Sky.Places;
using DezoApp;
using DezoTouch;
using Packer;
using Packer.Art;
using Quillory;

namespace Content.Sky;

/// <summary>The choice of a season: a window, and on its sill two small worlds with the flyer between them.</summary>
static class Menu
{
    static readonly string[] s_Outside = ["menu-cloud-1", "menu-cloud-2", "menu-cloud-3"];

    public static SceneObject Build(Workbench bench)
    {
        ArtSheet drawing = bench.Drawing("flight-menu");
        SceneObject menu = Author.Object("sky");
        MenuSceneController controller = Author.Add<MenuSceneController>(menu);
        (controller.m_SpringScene, controller.m_WinterScene) = (new(bench.GuidOf(Sky.Spring)), new(bench.GuidOf(Sky.Winter)));
        Camera camera = StageSet.AddCamera(menu, "#7B5A86");
        camera.SceneObject.Find<ViewFit>()!.Most = new(28, 14.8f);
        Author.Add<MenuMusic>(menu).Clip = Author.Asset<SoundClip>("content/sounds/flight-spring.ogg");

        SceneObject sheet = StageSet.AddSheet(menu);
        // The outside and the room are placed in pieces, since StirRoom moves their parts one by
        // one. The shadow of the flyer has nothing to move and goes up in one piece.
        bench.Place(drawing["menu-outside"], sheet);
        bench.Place(drawing["menu-room"], sheet);
        bench.PlaceWhole(drawing["menu-flyer-shadow"], sheet);
        StirRoom(sheet, camera);
        StirSpring(AddButton(bench, drawing, sheet, camera, MenuButtonType.Spring, "menu-spring", "petals"));
        StirWinter(AddButton(bench, drawing, sheet, camera, MenuButtonType.Winter, "menu-winter", "ice-crack"));
        AddFlyer(bench, drawing["menu-flyer"], sheet, camera);
        FillRoom(bench, sheet, camera);
        sheet.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, menu, isShownByScene: true);
        // The handler sits on the same object as the home button, which is found by searching the
        // menu, so the line above has to come first.
        Author.Add<ProjectHomeButtonHandler>(menu.FindBelow<HomeButton>()!.SceneObject).CalledManually = true;
        return menu;
    }

    static void StirRoom(SceneObject sheet, Camera camera)
    {
        // The clouds don't turn, they only bob, in 11, 14 and 17 seconds and each from another
        // phase, so they don't move as one. The priorities rank what overlaps outside: curtains
        // -1, clouds -2, sun -3.
        for (int i = 0; i < s_Outside.Length; i++)
            sheet.Part(s_Outside[i]).Sway(0, 11 + i * 3, bob: 0.06f, phase: i).Bounces().Answers(camera, "cloud-squish").Priority = -2;
        sheet.Part("menu-sun-halo").Breathe(4, 5);
        sheet.Part("menu-sun").Bounces().Answers(camera, "chime-star").Priority = -3;
        sheet.Part("menu-curtain-left").Sway(1, 6.1f).Bounces(4).Answers(camera, "leaf-rustle").Priority = -1;
        sheet.Part("menu-curtain-right").Sway(-1, 5.3f).Bounces(4).Answers(camera, "leaf-rustle").Priority = -1;
        // The flags take from 2.77 to 4.64 seconds, each a little longer than the one before, so
        // the row soon falls out of step. They hang at different angles, hence FromRest.
        for (int flag = 1; flag <= 12; flag++)
            sheet.Part($"menu-flag-{flag}").FromRest(6, 2.6f + flag * 0.17f);
        foreach (string side in (string[])["left", "right"])
            sheet.Part($"menu-lamp-{side}-glow").Breathe(5, 4);
    }

    /// <returns>The small world on the sill, without its shadow.</returns>
    static SceneObject AddButton(Workbench bench, ArtSheet drawing, SceneObject sheet, Camera camera, MenuButtonType type, string name, string sound)
    {
        ArtPart part = drawing[name];
        // The shadow is a sibling of the button and not its child, so it stays still while the
        // world above it breathes and bounces. The loop gives both the same position and the same
        // upright place, which keeps them together.
        SceneObject shadow = bench.PlaceWhole(part[$"{name}-shadow"], sheet), button = Author.Object(name, sheet);
        foreach (SceneObject standing in (SceneObject[])[shadow, button])
        {
            standing.Transform.LocalPosition = new(part.Position, 0);
            // A narrow window has room for both when they move together, and the flyer above them.
            Author.Add<UprightPlace>(standing).Place = part.Position with { X = type == MenuButtonType.Spring ? 4.53f : 8.5f };
        }
        // The button takes its first child for what bounces and breathes.
        SceneObject content = bench.Place(part[$"{name}-content"], button).Breathe(3, type == MenuButtonType.Spring ? 3.4f : 4.1f).Bounces(10);
        Author.Add<MenuButton>(button).m_ButtonType = type;
        button.Answers(camera, sound);
        Author.Add<TouchAreaObserver>(button);
        return content;
    }

    static void StirSpring(SceneObject spring)
    {
        for (int crown = 1; crown <= 3; crown++)
            spring.Part($"menu-tree-crown-{crown}").Sway(2, 3 + crown * 0.6f).Bounces(8);
        for (int tulip = 1; tulip <= 4; tulip++)
            spring.Part($"menu-tulip-{tulip}").Sway(5, 2.5f + tulip * 0.4f).Bounces(20);
        spring.Part("menu-swing").Sway(10, 2.4f);
        spring.Part("menu-butterfly").FromRest(8, 2.9f, bob: 0.1f).Bounces(25);
    }

    static void StirWinter(SceneObject winter)
    {
        // Period and phase both grow with the number, from 3.3 seconds for the first flake to 7.2
        // for the last, so no two flakes move alike.
        for (int flake = 1; flake <= 14; flake++)
            winter.Part($"menu-flake-{flake}").Sway(20, 3 + flake * 0.3f, bob: 0.09f, phase: flake).Bounces(60);
        for (int window = 1; window <= 3; window++)
            winter.Part($"menu-cottage-window-{window}").Breathe(3, 2 + window * 0.4f);
        winter.Part("menu-snowman-head").Sway(6, 3.7f).Bounces(20);
        winter.Part("menu-moon").Sway(4, 5);
    }

    static void AddFlyer(Workbench bench, ArtPart drawing, SceneObject sheet, Camera camera)
    {
        SceneObject flyer = Author.Object("menu-flyer", sheet);
        // The flip-book has the flyer around its middle, and as large as it is in flight.
        flyer.Transform.LocalPosition = new(drawing.Position + new Vector2(0, Flyer.Middle * drawing.Scale.Y), 0);
        // In a high window the flyer moves along with the worlds: this is its normal place,
        // already raised to its middle, shifted by 0.2 to the right and 2.15 up.
        Author.Add<UprightPlace>(flyer).Place = flyer.Transform.LocalPosition.AsVector2() + new Vector2(0.2f, 2.15f);
        SceneObject body = Author.Object("body", flyer.Sway(2, 4.6f, bob: 0.08f)).Bounces(15);
        // Flyer.Fit has shrunk the pictures by Size and lowered them by Middle * Size. Dividing by
        // Size leaves just the scale of the drawing: at 0.5, the body gets about 0.76, and 0.76 *
        // 0.66 is 0.5 again. The hooves then lie Middle * 0.5 below the body, exactly what the
        // position above added, so they stand where they are drawn.
        body.Transform.LocalScale = new(drawing.Scale / Flyer.Size, 1);
        // This is the name that Flyer.BookOf gives the spring book, written out here, so a change
        // there has to be made here too.
        PictureBook.Show(bench, body, "flyer/Idle", isLoop: true).AutoPlay = true;
        flyer.Answers(camera, "voice-piglet-giggle");
    }

    /// <summary>Adds what only high windows show: things that hang from the ceiling, beside the button in the corner, and others on the floor. They are a little of both seasons.</summary>
    static void FillRoom(Workbench bench, SceneObject sheet, Camera camera)
    {
        (string Part, Vector2 Place, string Sound)[] hanging =
        [
            ("hanging-1", new(4.85f, 3.9f), "leaf-rustle"), ("hanging-3", new(6.05f, 3.7f), "wing-flap"), ("hanging-4", new(7.2f, 4), "leaf-rustle"),
            ("winter-hanging-1", new(8.35f, 5.6f), "ice-crack"), ("winter-hanging-2", new(9.6f, 8), "ice-crack"),
        ];
        SceneObject ceiling = AddUpright("ceiling", 2, sheet), floor = AddUpright("floor", -2, sheet);
        for (int i = 0; i < hanging.Length; i++)
            bench.PlaceWhole(Drawings.Find(bench, hanging[i].Part), ceiling).At(hanging[i].Place, 1).Sway(2.5f, 4 + i * 0.4f, phase: i * 0.3f).Answers(camera, hanging[i].Sound);
        (string Part, Vector2 Place, float Size, string Sound)[] lying =
        [
            ("snail", new(3.4f, -10.9f), 0.8f, "tap"), ("mushroom-1", new(5.2f, -10.6f), 1, "mushroom-bounce"),
            ("winter-sledge", new(7.4f, -10.8f), 1.2f, "snow-slide"), ("winter-snowman-3", new(9.5f, -10.7f), 1.1f, "spring-boing"),
        ];
        foreach ((string part, Vector2 place, float size, string sound) in lying)
            bench.PlaceWhole(Drawings.Find(bench, part), floor).At(place, size).Bounces().Answers(camera, sound);
    }

    /// <summary>Adds a place for things that only high windows show. In all others it is so far up or down that none of them peeps over the edge.</summary>
    static SceneObject AddUpright(string name, float away, SceneObject sheet)
    {
        SceneObject place = Author.Object(name, sheet);
        // The places in FillRoom's tables are those of a high window, where this object goes to
        // zero. Elsewhere the shift is added: "hanging-1" is at 3.9 + 2 = 5.9, and the snail at
        // -10.9 - 2 = -12.9.
        place.Transform.LocalPosition = new(0, away, 0);
        Author.Add<UprightPlace>(place).Place = default;
        return place;
    }

    /// <summary>Lets a part sway about the angle at which it is drawn.</summary>
    static SceneObject FromRest(this SceneObject part, float degrees, float seconds, float bob = 0)
    {
        // The joint takes over the drawn position and angle, and the part below it starts again
        // from zero. A flag drawn at 20 degrees thus sways about 20, where a plain Sway would
        // swing it about 0. The joint's name differs from the part's, so a search for the part
        // still finds the part.
        SceneObject joint = Author.Object($"{part.Name}-joint", part.Parent);
        (joint.Transform.LocalPosition, joint.Transform.LocalRotation) = (part.Transform.LocalPosition, part.Transform.LocalRotation);
        part.Transform.SetParent(joint.Transform, keepScenePosition: false);
        (part.Transform.LocalPosition, part.Transform.LocalRotation) = (default, Quaternion.Identity);
        part.Sway(degrees, seconds, bob);
        return part;
    }
}
