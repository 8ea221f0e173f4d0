namespace Packer;

/// <summary>
/// What a class in content/ implements to say which assets there are and how each is built. The packer finds all such
/// classes. The builders run when their asset is needed, so they can refer to each other's in any order.
/// </summary>
public interface IContent
{
    void AddTo(Workbench bench);
}
