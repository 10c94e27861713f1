#pragma once

// Owners of OpenGL's objects. Private to the package; all of them need the context to be there while they live.

#include <cstddef>
#include <initializer_list>
#include <span>

#include <epoxy/gl.h>

#include "engine/base/Colour.h"
#include "engine/base/Matrix.h"
#include "engine/render/Image.h"

namespace Orvane {

/// The longest side that a texture or a render target may have.
int LargestTextureSide();

/// Colours multiplied by their alpha, read with smoothing.
class Texture {
public:
    explicit Texture(Vector2Int size);
    Texture(const Texture&) = delete;
    ~Texture();

    GLuint Id() const { return _id; }
    Vector2Int Size() const { return _size; }
    void Write(Vector2Int corner, const Image& image);

private:
    GLuint _id = 0;
    Vector2Int _size;
};

/// A texture to draw on, with a depth buffer.
class RenderTarget {
public:
    explicit RenderTarget(Vector2Int size);
    RenderTarget(const RenderTarget&) = delete;
    ~RenderTarget();

    GLuint Id() const { return _id; }
    const Texture& GetTexture() const { return _texture; }
    Vector2Int Size() const { return _texture.Size(); }
    Image Read() const;

private:
    Texture _texture;
    GLuint _depth = 0;
    GLuint _id = 0;
};

class ShaderProgram {
public:
    /// The sources come without a version line.
    ShaderProgram(const char* vertexSource, const char* fragmentSource);
    ShaderProgram(const ShaderProgram&) = delete;
    ~ShaderProgram();

    void Use() const;

    /// These need the program to be in use.
    void Set(const char* name, float value) const;
    void Set(const char* name, Vector3 value) const;
    void Set(const char* name, Colour value) const;
    void Set(const char* name, const Matrix4& value) const;

private:
    GLuint _id = 0;
};

/// Vertices and the indices of their triangles.
class TriangleBuffer {
public:
    struct Attribute {
        int Count;
        GLenum Type;  ///< bytes are read as 0..1
        std::size_t Offset;
    };

    /// The attributes take the shader's locations 0, 1, 2 and so on.
    TriangleBuffer(std::size_t stride, std::initializer_list<Attribute> attributes,
                   std::span<const std::uint32_t> indices);
    TriangleBuffer(const TriangleBuffer&) = delete;
    ~TriangleBuffer();

    void SetVertices(std::span<const std::byte> vertices, GLenum usage);
    void Draw(std::size_t indexCount) const;

private:
    GLuint _layout = 0;
    GLuint _vertices = 0;
    GLuint _indices = 0;
};

}  // namespace Orvane
