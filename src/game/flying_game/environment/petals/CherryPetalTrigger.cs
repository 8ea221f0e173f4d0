using Quillory.Triggers;

namespace Quillory.Environment;

/// <summary>A place among the blossoms where a petal comes loose whenever the flyer brushes past.</summary>
public sealed partial class CherryPetalTrigger : Component
{
    [FindAbove] public partial CherryPetalDispenser? CherryPetalDispenser { get; }

    protected override void TriggerEntered(Collider other)
    {
        if (PlayerTrigger.IsPlayer(other))
            CherryPetalDispenser?.Play(Transform);
    }
}
