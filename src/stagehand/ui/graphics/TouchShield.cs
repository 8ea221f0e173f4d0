namespace Stagehand.UI;

/// <summary>Takes the touches on its rectangle and shows nothing.</summary>
public sealed class TouchShield : Graphic
{
    protected override void Fill(GraphicMesh mesh) { }
}
