using DezoApp.Pastimes;

namespace PaperTheatre.Painting;

/// <summary>Speaks for the table, and sees to it that nothing on it is lost when the child leaves.</summary>
public sealed partial class PaintingSceneController : PastimeSceneController
{
    [FindBelow] partial Easel? Easel { get; }

    public override void OnWillBeDestroyed()
    {
        Easel?.Keep();
        base.OnWillBeDestroyed();
    }
}
