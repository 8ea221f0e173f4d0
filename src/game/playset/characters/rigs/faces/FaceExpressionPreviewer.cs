using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs;

/// <summary>Shows an expression on a face that rests, without its voice, for whoever draws it.</summary>
public sealed partial class FaceExpressionPreviewer : Component
{
    [SceneData] public partial FaceExpression? Expression { get; set; }
    [SceneData, Find] public partial Face? Face { get; set; }

    public void Show()
    {
        if (Face is not { } face || Expression is not { } expression)
            return;
        foreach (FacePart part in face.FindAllOwn<FacePart>())
            part.Mesh = expression.GetMesh(part.Key);
    }
}
