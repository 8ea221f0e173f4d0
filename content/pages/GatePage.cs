using Content.App;
using DezoApp;
using DezoStore;
using DezoUI;
using Packer;
using Packer.Art;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>The gate for parents: a keypad for the year of birth.</summary>
sealed class GatePage : IContent
{
    static readonly Vector2 s_Size = new(944, 620), s_UprightSize = new(640, 1010);
    static readonly Color[] s_Digits = [Color.Parse("#CC4B30"), Color.Parse("#CF6A28"), Color.Parse("#4F8554"), Color.Parse("#7B5A86")];

    public void AddTo(Workbench bench) =>
        PageLayer.AddView<AgeVerificationParentalLockView>(bench, (page, gate) => Build(bench, page, gate), askedFor: typeof(ParentalLockView));

    static void Build(Workbench bench, SceneObject page, AgeVerificationParentalLockView gate)
    {
        PageViews.Open(page, AnimatedViewBase.TransitionType.Slide);
        PageCard card = PageCards.AddPage(bench, page, s_Size.X, hasBack: false);
        // Its parts have places of their own, so that everything can be seen at once on both kinds of screen.
        foreach (Component layout in (Component[])[card.Card.Find<VerticalGroup>()!, card.Card.Find<ContentFitter>()!])
            layout.IsEnabled = false;
        card.Card.Transform.Size = s_Size;
        PageViews.Upright(card.Card, default, s_UprightSize);
        // While a wrong year is shaken off, nothing may turn grey for a moment.
        KeepColors(card.Close!.Find<DrawnLook>()!);
        gate.TitleText = card.Title;
        gate.CancelButton = card.Close;
        gate.UnhighlightedColor = PageArt.Ink;

        (gate.RightAudio, gate.WrongAudio) = (Author.Asset<SoundClip>("content/sounds/grown-ups-right.ogg"), Author.Asset<SoundClip>("content/sounds/grown-ups-wrong.ogg"));

        SceneObject texts = PageViews.Box(card.Card, "texts", new(-222, -46), new(400, 480), new(0, 0), new(540, 840));
        gate.InstructionText = PageTexts.AddHeading(PageViews.Box(texts, "question", new(0, 160), new(400, 130), new(0, 315), new(400, 110))).Fit(20);
        gate.PrivacyText = PageTexts.AddSmall(PageViews.Box(texts, "aside", new(0, -150), new(400, 130), new(0, -425), new(400, 80))).Fit(14);
        foreach (Label text in (Label[])[gate.InstructionText, gate.PrivacyText])
            text.Transform.Stretch();

        SceneObject year = PageViews.Box(texts, "year", new(0, 10), new(400, 130), new(0, 185), new(400, 130));
        for (int i = 0; i < s_Digits.Length; i++)
            AddPlace(bench, gate, year, i);
        gate.ShakeContainer = year.Transform;

        SceneObject keys = PageViews.Box(card.Card, "keys", new(240, -46), new(366, 400), new(0, -140), new(366, 400));
        for (int i = 1; i <= 9; i++)
            gate.KeypadButtons.Add(AddKey(bench, keys, i, new((i - 1) % 3 - 1, 1.5f - (i - 1) / 3)));
        gate.KeypadButtons.Insert(0, AddKey(bench, keys, 0, new(0, -1.5f)));
        gate.BackspaceButton = AddTile(bench, keys, "key-delete", new(1, -1.5f), out SceneObject face);
        PageArt.Add(bench, face, "key-delete-sign", new(60, 40));
    }

    static void AddPlace(Workbench bench, AgeVerificationParentalLockView gate, SceneObject year, int index)
    {
        SceneObject place = Author.Object($"digit {index}", year);
        (place.Transform.Size, place.Transform.AnchoredPosition) = (new(86, 120), new((index - 1.5f) * 100, 0));
        Show(place, PartOf(bench, $"year-{index}").Mesh);
        SceneObject full = Author.Object("full", place);
        full.Transform.Stretch();
        Show(full, PartOf(bench, $"year-{index}-full").Mesh);
        full.IsActive = false;
        Label digit = PageTexts.Add(place, "text", "", 56, s_Digits[index], FontStyle.Bold).Align(TextAlignment.MiddleCenter);
        digit.Transform.Stretch();
        gate.FilledPlaces.Add(full);
        gate.YearTexts.Add(digit);
    }

    static Button AddKey(Workbench bench, SceneObject keys, int digit, Vector2 place)
    {
        Button key = AddTile(bench, keys, $"key-{digit}", place, out SceneObject face);
        SceneObject felt = Author.Object("felt", face);
        felt.Transform.Size = new(76, 64);
        EllipseGraphic ellipse = Author.Add<EllipseGraphic>(felt);
        ellipse.Type = FillType.Fill;
        ellipse.Color = s_Digits[0];
        ellipse.IsTouchable = false;
        PageTexts.Add(face, "text", ((char)('0' + digit)).ToString(), 42, PageArt.Paper, FontStyle.Bold).Align(TextAlignment.MiddleCenter).Transform.Stretch();
        return key;
    }

    static Button AddTile(Workbench bench, SceneObject keys, string drawing, Vector2 place, out SceneObject face)
    {
        SceneObject holder = Author.Object(drawing, keys);
        (holder.Transform.Size, holder.Transform.AnchoredPosition) = (new(118, 96), place * new Vector2(122, 100));
        Author.Add<TouchShield>(holder);
        SceneObject tile = Author.Object("tile", holder);
        tile.Transform.Stretch();
        Mesh? rest = PartOf(bench, drawing).Mesh;
        MeshImage image = Show(tile, rest);
        face = Author.Object("face", holder);
        face.Transform.Stretch();
        Button key = Author.Add<Button>(holder);
        KeepColors(PageButtons.AddLook(bench, holder, image, new(rest, PartOf(bench, "key-pressed").Mesh), face.Transform));
        holder.Find<TouchAnswer>()!.Voices = StageSet.Takes("grown-ups-key");
        return key;
    }

    static void KeepColors(DrawnLook look) => (look.Drawings, look.DisabledText) = (look.Drawings with { Disabled = null }, PageArt.Paper);

    static ArtPart PartOf(Workbench bench, string name) => bench.Drawing(PageArt.Sheet)[name];

    /// <summary>Shows a drawing around its own middle, as it was drawn.</summary>
    static MeshImage Show(SceneObject on, Mesh? drawing)
    {
        MeshImage image = Author.Add<MeshImage>(on);
        (image.Drawing, image.DrawnSize) = (drawing, on.Transform.Size);
        return image;
    }
}
