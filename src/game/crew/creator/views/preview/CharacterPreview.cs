using DezoCore.Depth;
using DezoCrew.Rigs;
using DezoCrew.Utils;
using DezoNavigation;
using DezoPlayset.Rigs;
using DezoTouch;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Shows the character that a child is making: a living copy of the creator's own, which is asleep. Each change brings another copy.</summary>
public sealed partial class CharacterPreview : Component, ICharacterPreview, ITransitionFocus
{
    /// <summary>The places where the character can stand: the waypoints of its mover.</summary>
    public enum Position { RightSide, Centre, LeftSide }

    public event Action<CrewCharacter>? NewCharacterPreview;

    [SceneData] public partial Camera? Camera { get; set; }
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }
    [SceneData] public partial WaypointMover? PositionMover { get; set; }

    /// <summary>The layer where the character stands.</summary>
    [SceneData] public partial Layer? Layer { get; set; }
    [SceneData, FindBelow] public partial CharacterPreviewBehaviour? Behaviours { get; set; }

    public string? ActiveAssemblyHandle { get; set; }
    public CrewCharacter? PreviewCharacter { get => field.OrNull(); private set; }

    public void Show() => Layer?.SceneObject.IsActive = true;
    public void Hide() => Layer?.SceneObject.IsActive = false;

    public void MoveToRightSide(bool animated) => PositionMover?.MoveTo((int)Position.RightSide, animated);
    public void MoveToCentre(bool animated) => PositionMover?.MoveTo((int)Position.Centre, animated);
    public void MoveToLeftSide(bool animated) => PositionMover?.MoveTo((int)Position.LeftSide, animated);

    public void React() => Behaviours?.React();

    /// <summary>Where the character's face is on the screen; the middle while there is none.</summary>
    public Vector2 GetTransitionFocus() => Camera is { } camera && PreviewCharacter?.FindBelow<Face>() is { } face
        ? camera.SceneToViewport(face.Transform.Position).AsVector2()
        : new(0.5f);

    protected override void Enabled()
    {
        if (Camera is { } camera)
        {
            foreach (TouchArea area in FindAllBelow<TouchArea>(includeInactive: true))
                area.Camera ??= camera;
        }
        if (CharacterCreator?.CharacterPreview is { } preview)
            CharacterPreviewGenerated(preview);
    }

    protected override void Disabled() => RemoveCopy();

    /// <summary>Destroys the copy now, and not at the end of the frame: until then it would be seen with the next one, and answer in its place.</summary>
    void RemoveCopy()
    {
        PreviewCharacter?.SceneObject.DestroyNow();
        PreviewCharacter = null;
    }

    [ListensTo(nameof(CharacterCreator))]
    void DidStartNewCharacter(CrewCharacterDefinition definition) => RemoveCopy();

    [ListensTo(nameof(CharacterCreator))]
    void CharacterPreviewGenerated(CrewCharacter character)
    {
        if (Layer is not { } stage)
            return;
        CrewCharacter? before = PreviewCharacter;
        SceneObject copy = CharacterCreatorUtil.Duplicate(character.SceneObject)!;
        CrewCharacter shown = PreviewCharacter = copy.Find<CrewCharacter>()!;
        Behaviours?.AddBehaviours(shown);
        copy.IsActive = false;
        copy.SetLayer(SceneObject.Layer);
        Layer layer = copy.GetOrAddComponent<Layer>()!;
        copy.Transform.Position = stage.Transform.Position;
        stage.Add(layer);
        copy.Transform.LocalScale = Vector3.One;
        copy.IsActive = true;
        if (before is not null)
        {
            Behaviours?.TakeOver(before);
            before.SceneObject.DestroyNow();
        }
        Behaviours?.OnNewPreviewCharacterReady(shown);
        NewCharacterPreview?.Invoke(shown);
    }
}
