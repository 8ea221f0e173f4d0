namespace DezoLayout;

/// <summary>Gives an element a height in points, one for each kind of device. At first these are taken from how it was drawn.</summary>
public sealed partial class SizeInPoints : ArtboardElement
{
    public const float DefaultPhoneToPadRatio = 1.584f;
    public const float DefaultPhoneToPadScale = 0.66f;
    public const float DefaultPhoneToAndroidRatio = 2.14f;

    [SceneData] bool m_Initialized;

    [SceneData] public int HeightInPointsKindle { get; set; }
    [SceneData] public int HeightInPointsPad { get; set; }
    [SceneData] public int HeightInPointsPhone { get; set; }

    /// <summary>Whether each kind of device has its own height. Without it, the phone's serves for all devices.</summary>
    [SceneData] public bool IsDeviceSpecific { get; set; }

    public float Height => Bounds.Size.Y;
    public float HeightLocal => LocalBounds.Size.Y;

    public float HeightInPoints
    {
        get => MathF.Max(1, ScreenUtility.HeightInPoints * Height / ArtboardHeight);
        set
        {
            float height = HeightLocal;
            // What has no height has none at any scale.
            if (height > 0)
                Transform.LocalScale = new(MathF.Max(1, value) * ArtboardHeight / (ScreenUtility.HeightInPoints * height));
        }
    }

    public override void Apply()
    {
        Init();
        ApplyScale();
        ApplyAnchors();
    }

    /// <summary>Takes the heights from the element as it is, once.</summary>
    public void Init()
    {
        if (m_Initialized || Height <= 0)
            return;
        if (ScreenUtility.IsPhone)
        {
            Transform.LocalScale = Vector3.One;
            HeightInPointsPhone = (int)MathF.Round(HeightInPoints);
            HeightInPointsPad = (int)MathF.Round(HeightInPoints * DefaultPhoneToPadRatio);
        }
        else
        {
            Transform.LocalScale = new(DefaultPhoneToPadScale);
            HeightInPointsPad = (int)MathF.Round(HeightInPoints);
            HeightInPointsPhone = (int)MathF.Round(HeightInPoints / DefaultPhoneToPadRatio);
        }
        HeightInPointsKindle = (int)MathF.Round(HeightInPointsPhone * DefaultPhoneToAndroidRatio);
        m_Initialized = true;
    }

    public void ApplyScale()
    {
        if (!m_Initialized)
            return;
        HeightInPointsPad = Math.Max(1, HeightInPointsPad);
        HeightInPointsPhone = Math.Max(1, HeightInPointsPhone);
        HeightInPoints = !IsDeviceSpecific || ScreenUtility.IsPhone
            ? HeightInPointsPhone
            : ScreenUtility.IsKindle ? HeightInPointsKindle : HeightInPointsPad;
    }

    /// <summary>Puts what is anchored below the element back in its place: it has to follow a new size.</summary>
    public void ApplyAnchors()
    {
        foreach (Anchor anchor in FindAllBelow<Anchor>())
            anchor.Apply();
    }

    protected override void Reset()
    {
        base.Reset();
        (IsDeviceSpecific, m_Initialized) = (true, false);
        Transform.LocalScale = Vector3.One;
    }
}
