namespace Desktop.Scenes;

/// <summary>A small round fellow who breathes, can be carried by a finger or the mouse, falls and bounces.</summary>
sealed class Pebble : Component
{
    const float Gravity = 0.012f, Bounce = 0.45f, Stiffness = 0.2f, Damping = 0.18f;
    const int MouseHand = -1;

    int? m_Hand;
    Vector2 m_Grip, m_Velocity;
    float m_Squash, m_SquashSpeed, m_Breath;

    public float Radius { get; set; } = 1;
    public float Floor { get; set; }

    /// <summary>The pebble's shadow, which stays on the ground below and is smaller the higher the pebble is.</summary>
    public Transform? Shadow { get; set; }

    /// <summary>The pebble's string, which is plucked when someone picks it up, and softly when it lands.</summary>
    public SoundSource? Voice { get; set; }

    protected override void Start() => m_Breath = Chance.Range(0f, 6f);

    protected override void Update()
    {
        Vector2 position = Transform.Position.AsVector2();
        if (FindHand(position) is { } hand)
        {
            m_Velocity = hand + m_Grip - position;
            position += m_Velocity * 0.5f;
        }
        else
        {
            m_Velocity.Y -= Gravity;
            position += m_Velocity;
            float side = Camera.Main is { } camera ? camera.OrthographicSize * camera.Aspect - Radius : 10;
            if (Math.Abs(position.X) > side)
                (position.X, m_Velocity.X) = (Math.Clamp(position.X, -side, side), -m_Velocity.X * Bounce);
            if (position.Y < Floor + Radius)
            {
                m_SquashSpeed -= m_Velocity.Y * 0.6f;
                position.Y = Floor + Radius;
                if (m_Velocity.Y < -0.1f)
                    Sound(volume: -m_Velocity.Y * 0.8f);
                m_Velocity = new(m_Velocity.X * 0.9f, m_Velocity.Y < -0.05f ? -m_Velocity.Y * Bounce : 0);
            }
        }
        Transform.Position = new(position, Transform.Position.Z);
        Shape();
        if (Shadow is not null)
        {
            float height = Math.Max(0, position.Y - Radius - Floor);
            Shadow.Position = new(position.X, Floor, Shadow.Position.Z);
            Shadow.LocalScale = new(Vector2.One / (1 + height * 0.25f), 1);
        }
    }

    /// <summary>Where the finger or mouse is that holds this one, if any does.</summary>
    Vector2? FindHand(Vector2 position)
    {
        Mouse mouse = Input.Mouse;
        if (mouse.IsHeld && Hold(MouseHand, mouse.WentDown, mouse.Position, position) is { } place)
            return place;
        foreach (Finger finger in Input.Fingers)
        {
            bool isDown = finger.Phase is not (FingerPhase.Ended or FingerPhase.Cancelled);
            if (isDown && Hold(finger.Number, finger.Phase == FingerPhase.Began, finger.Position, position) is { } point)
                return point;
        }
        m_Hand = null;
        return null;
    }

    Vector2? Hold(int hand, bool isNew, Vector2 pixel, Vector2 position)
    {
        if (Camera.Main is not { } camera)
            return null;
        Vector2 place = camera.ScreenToScene(new(pixel, 0)).AsVector2();
        if (m_Hand is null && isNew && Vector2.Distance(place, position) < Radius * 1.2f)
        {
            (m_Hand, m_Grip) = (hand, position - place);
            m_SquashSpeed += 0.06f;
            Sound(volume: 0.8f);
        }
        return m_Hand == hand ? place : null;
    }

    void Sound(float volume)
    {
        if (Voice is null)
            return;
        Voice.Volume = volume;
        Voice.Play();
    }

    /// <summary>Squashes by about a tenth, overshoots once and settles; and breathes all the while.</summary>
    void Shape()
    {
        m_SquashSpeed += (-m_Squash * Stiffness) - m_SquashSpeed * Damping;
        m_Squash = Math.Clamp(m_Squash + m_SquashSpeed, -0.25f, 0.25f);
        m_Breath += 0.05f;
        float height = 1 - m_Squash + MathF.Sin(m_Breath) * 0.012f;
        Transform.LocalScale = new(2 - height, height, 1);
    }
}
