namespace Content.Intro;

/// <summary>How the little star is held, in pixels of the picture and degrees clockwise.</summary>
readonly record struct StarPose()
{
    public Vector2 Place { get; init; }
    public float Turn { get; init; }
    public float Size { get; init; } = 1;

    /// <summary>The star's height compared to how it is drawn. It grows narrow where it grows tall.</summary>
    public float Height { get; init; } = 1;

    /// <summary>How far the tip is turned away from where it is drawn, as the arms and legs can be, too.</summary>
    public float Tip { get; init; }
    public float ArmLeft { get; init; }
    public float ArmRight { get; init; }
    public float LegLeft { get; init; }
    public float LegRight { get; init; }

    /// <summary>Where the face has moved to on the body: it looks that way.</summary>
    public Vector2 Look { get; init; }

    /// <summary>How far the eyes are open: 1 is open, 0 closed.</summary>
    public float Eyes { get; init; } = 1;

    /// <summary>How the mouth looks: 0 is a smile, 1 an "oh".</summary>
    public float Wonder { get; init; }

    /// <summary>How far the tip is folded over to the front, as paper bows; 1 is all the way.</summary>
    public float Fold { get; init; }
}
