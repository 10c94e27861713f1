#include "engine/render/painting/Gl.h"

#include <string>

#include "engine/base/Errors.h"
#include "engine/render/GraphicsMemory.h"

namespace Orvane {
namespace {

constexpr const char* k_shaderPreamble = "#version 300 es\nprecision highp float;\n";

void AttachShader(GLuint program, GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    const char* pieces[] = {k_shaderPreamble, source};
    glShaderSource(shader, 2, pieces, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);  // it goes with the program

    GLint isCompiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled) return;
    char complaint[512] = {};
    glGetShaderInfoLog(shader, sizeof complaint, nullptr, complaint);
    throw Error(std::string("The graphics driver refuses a shader: ") + complaint);
}

constexpr std::int64_t k_bytesInATexel = 4;
std::int64_t texelsHeld = 0;

}  // namespace

std::int64_t AllocatedGraphicsMemory() {
    return texelsHeld * k_bytesInATexel;
}

int LargestTextureSide() {
    GLint side = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &side);
    return side;
}

Texture::Texture(Vector2Int size) : _size(size) {
    texelsHeld += std::int64_t{size.x} * size.y;
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, size.x, size.y);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture::~Texture() {
    texelsHeld -= std::int64_t{_size.x} * _size.y;
    glDeleteTextures(1, &_id);
}

void Texture::Write(Vector2Int corner, const Image& image) {
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, image.Width(), image.Height(), GL_RGBA, GL_UNSIGNED_BYTE,
                    image.Pixels().data());
}

RenderTarget::RenderTarget(Vector2Int size) : _texture(size) {
    glGenRenderbuffers(1, &_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, _depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
    glGenFramebuffers(1, &_id);
    glBindFramebuffer(GL_FRAMEBUFFER, _id);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture.Id(), 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depth);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) return;

    glDeleteFramebuffers(1, &_id);
    glDeleteRenderbuffers(1, &_depth);
    throw Error("The graphics driver cannot draw on " + std::to_string(size.x) + " x " + std::to_string(size.y) +
                " pixels.");
}

RenderTarget::~RenderTarget() {
    glDeleteFramebuffers(1, &_id);
    glDeleteRenderbuffers(1, &_depth);
}

Image RenderTarget::Read() const {
    Image image(Size().x, Size().y);
    glBindFramebuffer(GL_FRAMEBUFFER, _id);
    glReadPixels(0, 0, Size().x, Size().y, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels().data());
    image.FlipVertically();
    return image;
}

ShaderProgram::ShaderProgram(const char* vertexSource, const char* fragmentSource) : _id(glCreateProgram()) {
    AttachShader(_id, GL_VERTEX_SHADER, vertexSource);
    AttachShader(_id, GL_FRAGMENT_SHADER, fragmentSource);
    glLinkProgram(_id);

    GLint isLinked = GL_FALSE;
    glGetProgramiv(_id, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw Error("The graphics driver cannot link a shader.");
}

ShaderProgram::~ShaderProgram() {
    glDeleteProgram(_id);
}

void ShaderProgram::Use() const {
    glUseProgram(_id);
}

void ShaderProgram::Set(const char* name, float value) const {
    glUniform1f(glGetUniformLocation(_id, name), value);
}

void ShaderProgram::Set(const char* name, Vector3 value) const {
    glUniform3f(glGetUniformLocation(_id, name), value.x, value.y, value.z);
}

void ShaderProgram::Set(const char* name, Colour value) const {
    glUniform4f(glGetUniformLocation(_id, name), value.r, value.g, value.b, value.a);
}

void ShaderProgram::Set(const char* name, const Matrix4& value) const {
    glUniformMatrix4fv(glGetUniformLocation(_id, name), 1, GL_FALSE, value.Data());
}

TriangleBuffer::TriangleBuffer(std::size_t stride, std::initializer_list<Attribute> attributes,
                               std::span<const std::uint32_t> indices) {
    glGenVertexArrays(1, &_layout);
    glBindVertexArray(_layout);
    glGenBuffers(1, &_indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indices.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &_vertices);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);

    GLuint location = 0;
    for (const auto& [count, type, offset] : attributes) {
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location++, count, type, type != GL_FLOAT, stride, reinterpret_cast<void*>(offset));
    }
}

TriangleBuffer::~TriangleBuffer() {
    glDeleteVertexArrays(1, &_layout);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_indices);
}

void TriangleBuffer::SetVertices(std::span<const std::byte> vertices, GLenum usage) {
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBufferData(GL_ARRAY_BUFFER, vertices.size(), vertices.data(), usage);
}

void TriangleBuffer::Draw(std::size_t indexCount) const {
    glBindVertexArray(_layout);
    glDrawElements(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT, nullptr);
}

}  // namespace Orvane
