namespace DezoBiz;

/// <summary>Carries routines that go on while the objects they move are switched off.</summary>
public sealed class CoroutineRunner : PersistentRunner<CoroutineRunner>
{
    protected override void Wake() => Transform.SetParent(Controller.Instance?.Transform);
}
