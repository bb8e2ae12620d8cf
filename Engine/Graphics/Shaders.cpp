// All shaders by name. To add one, add a row to the table: it says how a pixel is painted, and its values and textures
// are declared and filled from the Material by name. Colours in here are multiplied by their alpha. Available are
//
//     Uv, Place   the pixel's place in the picture and in the list's units
//     Tint        of the vertices
//     Time        in seconds
//     Texel(uv)   of the picture; transparent outside of it with the keyword TRANSPARENT_OUTSIDE
//
// The material's keywords are defined as macros. GREY takes the colour out of any shader.
#include <bit>
#include <span>
#ifdef __GLIBC__
#include <link.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#endif

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/GlDevice.h"
#include "Engine/Graphics/MaterialCheck.h"

namespace Engine {
namespace {

// Builds the GL program that a material asks for, fills its uniforms and textures for a draw, and
// gives each draw command a number for how it looks. Use and LookOf both go through Find, which
// keys the programs by shader name, keywords, pass and mask flag; on a miss Compile joins the
// common text, the table row and the macros into one source. The result stays in a shared map
// until DropPrograms empties it, and references that were handed out end with it. Compile also
// notes its frame, from which RestCompiler works out when the compiler's memory can go. Since Use
// and LookOf may compile, both need a current GL context.
struct Shader {
    const char* Name;
    // Each is declared as a vec4, also when it is a single number, so the shader text reads that
    // one as ShineWidth.x.
    std::vector<std::pair<const char*, Vec4>> Values;  // with their defaults
    // The order decides the texture unit: the first gets unit 1, the next unit 2. Unit 0 belongs
    // to Picture.
    std::vector<const char*> Textures;                 // white when the material has none
    // Each text defines its own Paint(), and Material::Pass chooses among them. At least one is
    // needed, as Compile clamps the pass to the last one.
    std::vector<const char*> Passes;
    bool Multiplies = false;  // what is there already instead of covering it
};

// Default has to stay the first row, because Find falls back on the front of the table. The names
// must differ, and so must the names of values and textures within a row, since they become
// uniforms of one program.
const std::vector<Shader>& Shaders() {
    static const std::vector<Shader> shaders = {
        {"Default", {}, {}, {R"(
            // DrawList gives plain shapes a place far outside, so that they share a draw call with pictures.
            vec4 Paint() { return (Uv.x < -15.0 ? vec4(1.0) : Texel(Uv)) * Tint; }
        )"}},
        {"Plain", {}, {}, {R"(
            vec4 Paint() { return Tint; }
        )"}},
        {"Grey", {}, {}, {R"(
            vec4 Paint() { vec4 color = Texel(Uv) * Tint; return vec4(vec3(Brightness(color)), color.a); }
        )"}},
        {"Additive", {}, {}, {R"(
            vec4 Paint() { return vec4((Texel(Uv) * Tint).rgb, 0.0); }
        )"}},
        {"Multiply", {}, {}, {R"(
            vec4 Paint() { return Texel(Uv) * Tint; }
        )"}, true},
        // A shine that runs over the picture again and again. Region is the picture's part of its texture, as
        // Sprite::Uv gives it. With the keyword MASKED, only where ShineMask is opaque.
        {"FlowLight",
         {{"Region", {0, 0, 1, 1}}, {"ShineColor", {1, 1, 1, 0.7f}}, {"ShineWidth", {0.18f}}, {"ShineSlope", {0.35f}},
          {"SecondsBetween", {2.5f}}, {"SecondsAcross", {0.9f}}},
         {"ShineMask"},
         {R"(
            vec4 Paint() {
                vec4 color = Texel(Uv) * Tint;
                vec2 at = (Uv - Region.xy) / Region.zw;
                float middle = mix(-0.3, 1.3 + ShineSlope.x, mod(Time, SecondsBetween.x) / SecondsAcross.x);
                float shine = 1.0 - smoothstep(0.0, ShineWidth.x, abs(at.x + at.y * ShineSlope.x - middle));
                #ifdef MASKED
                shine *= texture(ShineMask, at).a;
                #endif
                return color + vec4(ShineColor.rgb * ShineColor.a * shine * color.a, 0.0);
            }
        )"}},
        // Moves the picture inside its region, which repeats. Speed: regions a second to the right and down.
        {"Scroll", {{"Region", {0, 0, 1, 1}}, {"Speed", {0.1f, 0}}, {"Repeat", {1, 1}}}, {}, {R"(
            vec4 Paint() {
                vec2 at = (Uv - Region.xy) / Region.zw * Repeat.xy;
                vec2 inside = fract(at - Speed.xy * Time);
                // The jump at the seam must not choose a smaller copy of the picture.
                return textureGrad(Picture, Region.xy + inside * Region.zw, dFdx(Uv) * Repeat.xy, dFdy(Uv) * Repeat.xy)
                    * Tint;
            }
        )"}},
        // Letters as distances from their edge, up to 12 texels; see Text/GlyphCache.h. The whole part of Uv.x widens,
        // that of Uv.y leaves out the letter itself: an outline must not shine through a face that fades.
        {"Text", {}, {}, {R"(
            vec4 Paint() {
                vec2 texels = fwidth(Uv * PictureSize);
                float pixel = max((texels.x + texels.y) * 0.5, 0.001) / 12.0;
                float widened = min(floor(Uv.x) / 32.0, 0.98 - pixel * 0.5);  // ends before the letter's room does
                float inside = texture(Picture, fract(Uv)).r * 2.0 - 1.0;
                float face = clamp(inside / pixel - 1.0, 0.0, 1.0) * floor(Uv.y);
                return Tint * (clamp((inside + widened) / pixel + 0.5, 0.0, 1.0) - face);
            }
        )"}},
        // From one picture to the next. Each lies in its own place: offset, then size, as shares of the drawn area. A
        // keyword chooses the way; without one the first fades into the second. Noise's red says what dissolves first.
        {"Transition",
         {{"Progress", {0}}, {"Place1", {0, 0, 1, 1}}, {"Place2", {0, 0, 1, 1}}, {"FlipFirst", {0}}, {"Way", {0}},
          {"Seed", {0}}},
         {"Next", "Noise"},
         {R"(
            vec4 First(vec2 at) {
                return Texel(vec2(mix(at.x, 1.0 - at.x, FlipFirst.x), at.y) * Place1.zw + Place1.xy);
            }
            vec4 Second(vec2 at) {
                at = at * Place2.zw + Place2.xy;
                return texture(Next, at) * Inside(at);
            }
            vec2 Turned(vec2 v, float angle) { return mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * v; }
            float Grain(vec2 cell) { return fract(sin(dot(cell + Seed.xy, vec2(12.9898, 78.233))) * 43758.5453); }
            float Cloud(vec2 at) {
                vec2 cell = floor(at), part = smoothstep(0.0, 1.0, at - cell);
                return mix(mix(Grain(cell), Grain(cell + vec2(1, 0)), part.x),
                           mix(Grain(cell + vec2(0, 1)), Grain(cell + vec2(1, 1)), part.x), part.y);
            }
            vec4 Paint() {
                float done = Progress.x, wild = 4.0 * done * (1.0 - done);  // none at the start and at the end
                vec2 from = Uv, to = Uv, fromMiddle = Uv - 0.5;
                float far = length(fromMiddle), share = done;
                #ifdef DIALOGUE_TRANSITION_BANDEDSWIRL
                from = 0.5 + Turned(fromMiddle, done * Way.x * sin(far * Way.y));
                #endif
                #ifdef DIALOGUE_TRANSITION_BLINDS
                share = step(fract(Uv.x * Way.x), done * 1.001 - 0.0005);
                #endif
                #ifdef DIALOGUE_TRANSITION_CIRCLEREVEAL
                share = 1.0 - smoothstep(-Way.x, 0.0, far - done * (0.71 + Way.x));
                #endif
                #ifdef DIALOGUE_TRANSITION_CIRCLESTRETCH
                to = 0.5 + fromMiddle / max(done, 0.01);
                share = step(far, done * 0.71 - 0.001);
                #endif
                #ifdef DIALOGUE_TRANSITION_CLOUDREVEAL
                share = smoothstep(0.0, 0.2, done * 1.2 - Cloud(Uv * 5.0));
                #endif
                #ifdef DIALOGUE_TRANSITION_CRUMBLE
                vec2 crumb = vec2(Cloud(Uv * 9.0), Cloud(Uv * 9.0 + 40.0)) - 0.5;
                from += crumb * done;
                to += crumb * (1.0 - done);
                #endif
                #ifdef DIALOGUE_TRANSITION_DISSOLVE
                share = step(Grain(floor(Uv * 90.0)) * texture(Noise, Uv).r, done * 1.001 - 0.0005);
                #endif
                #ifdef DIALOGUE_TRANSITION_DROPFADE
                from.y -= done * Grain(vec2(floor(Uv.x * 40.0), 0));
                #endif
                #ifdef DIALOGUE_TRANSITION_LINEREVEAL
                share = 1.0 - smoothstep(-Way.x, 0.0, dot(Uv, normalize(Way.yz)) - done * (1.4143 + Way.x));
                #endif
                #ifdef DIALOGUE_TRANSITION_PIXELATE
                if (wild > 0.02) from = to = (floor(Uv * 12.0 / wild) + 0.5) * wild / 12.0;
                #endif
                #ifdef DIALOGUE_TRANSITION_RADIALBLUR
                vec4 blurred = vec4(0);
                for (int i = 0; i < 12; ++i) blurred += First(0.5 + fromMiddle * (1.0 - done * float(i) * 0.04)) / 12.0;
                return mix(blurred, Second(Uv), done) * Tint;
                #endif
                #ifdef DIALOGUE_TRANSITION_RADIALWIGGLE
                from += fromMiddle * done * 0.6 * sin(atan(fromMiddle.y, fromMiddle.x) * 12.0 + Seed.x * 6.3);
                #endif
                #ifdef DIALOGUE_TRANSITION_RANDOMCIRCLEREVEAL
                share = 1.0 - smoothstep(-0.1, 0.0, distance(Uv, Seed.xy) + Cloud(Uv * 12.0) * 0.15 - done * 1.67);
                #endif
                #ifdef DIALOGUE_TRANSITION_RIPPLE
                from = to = Uv + fromMiddle / max(far, 0.01) * wild * Way.z * sin(far * Way.x - done * Way.y);
                #endif
                #ifdef DIALOGUE_TRANSITION_ROTATECRUMBLE
                vec2 piece = Turned(vec2(Cloud(Uv * 9.0), Cloud(Uv * 9.0 + 40.0)) - 0.5, done * 6.3);
                from += piece * done;
                to += piece * (1.0 - done);
                #endif
                #ifdef DIALOGUE_TRANSITION_SATURATE
                vec4 bright = mix(First(Uv), Second(Uv), done);
                return vec4(min(bright.rgb * (1.0 + 2.0 * wild), vec3(bright.a)), bright.a) * Tint;
                #endif
                #ifdef DIALOGUE_TRANSITION_SHRINK
                from = 0.5 + fromMiddle / max(1.0 - done, 1.0 / Way.x);
                share = done < 1.0 && max(abs(from.x - 0.5), abs(from.y - 0.5)) <= 0.5 ? 0.0 : 1.0;
                #endif
                #ifdef DIALOGUE_TRANSITION_SLIDEIN
                to = Uv - vec2(Way.x * (1.0 - done), 0);
                from = Uv + vec2(Way.x * done, 0);
                share = step(0.0, to.x) * step(to.x, 1.0);
                #endif
                #ifdef DIALOGUE_TRANSITION_SWIRLGRID
                vec2 cell = floor(Uv * Way.y), inCell = fract(Uv * Way.y) - 0.5;
                from = (cell + 0.5 + Turned(inCell, done * Way.x * max(0.0, 0.5 - length(inCell)))) / Way.y;
                #endif
                #ifdef DIALOGUE_TRANSITION_SWIRL
                from = 0.5 + Turned(fromMiddle, done * Way.x * max(0.0, 0.5 - far));
                #endif
                #ifdef DIALOGUE_TRANSITION_WATER
                from = to = Uv + (vec2(Cloud(Uv * 8.0 + done * 4.0), Cloud(Uv * 8.0 - done * 4.0)) - 0.5) * wild * 0.2;
                #endif
                #ifdef DIALOGUE_TRANSITION_WATERFALL
                from.y = Uv.y - done * (1.0 + Cloud(vec2(Uv.x * 14.0, 0)));
                share = from.y < 0.0 ? 1.0 : 0.0;
                #endif
                #ifdef DIALOGUE_TRANSITION_WAVE
                from = to = Uv + vec2(sin(Uv.y * Way.y + done * Way.z) * Way.x * wild, 0);
                #endif
                return mix(First(from), Second(to), share) * Tint;
            }
        )"}},
        // Pass 0 takes the picture down to a quarter of its size; passes 1 and 2 make it softer, each in one direction.
        {"Blur", {{"Intensity", {1}}}, {}, {R"(
            vec4 Paint() {
                vec2 step = 1.0 / PictureSize;
                return 0.25 * (Texel(Uv + step * vec2(-1, -1)) + Texel(Uv + step * vec2(1, -1)) +
                               Texel(Uv + step * vec2(-1, 1)) + Texel(Uv + step * vec2(1, 1))) * Tint;
            }
        )", R"(
            vec4 Paint() { return Softened(vec2(1, 0)) * Tint; }
        )", R"(
            vec4 Paint() { return Softened(vec2(0, 1)) * Tint; }
        )"}},
    };
    return shaders;
}

// The vertices bring colours that aren't multiplied by their alpha; it is done here, once for all
// shaders. White at half opacity arrives as (1, 1, 1, 0.5) and leaves as (0.5, 0.5, 0.5, 0.5).
// View holds the scale in xy and the offset in zw. The version has to be the very first line of a
// source, so nothing may come before it in the string.
constexpr const char* VertexShader = R"(#version 300 es
    precision highp float;
    layout(location = 0) in vec2 vertexPlace;
    layout(location = 1) in vec2 vertexUv;
    layout(location = 2) in vec4 vertexTint;
    uniform vec4 View;
    out vec2 Uv;
    out vec2 Place;
    out vec4 Tint;
    void main() {
        Uv = vertexUv;
        Place = vertexPlace;
        Tint = vec4(vertexTint.rgb * vertexTint.a, vertexTint.a);
        gl_Position = vec4(vertexPlace * View.xy + View.zw, 0.0, 1.0);
    }
)";

// Has no version line, because Compile writes that and the macros ahead of this text; the #ifdefs
// in here see only what is defined before them. Both edges count as inside: a uv of exactly 0.0 or
// 1.0 still gives 1.
constexpr const char* FragmentStart = R"(
    precision highp float;
    uniform sampler2D Picture;
    uniform vec2 PictureSize;
    uniform float Time;
    in vec2 Uv;
    in vec2 Place;
    in vec4 Tint;
    out vec4 Result;
    float Inside(vec2 uv) {
        #ifdef TRANSPARENT_OUTSIDE
        vec2 inside = step(vec2(0.0), uv) * step(uv, vec2(1.0));
        return inside.x * inside.y;
        #else
        return 1.0;
        #endif
    }
    // A little sharper than the device would choose.
    vec4 Texel(vec2 uv) { return texture(Picture, uv, -0.5) * Inside(uv); }
    float Brightness(vec4 color) { return dot(color.rgb, vec3(0.299, 0.587, 0.114)); }
)";

// Reads Intensity, which only Blur declares, so in any other shader this text would not compile.
// The weights add up to one, 0.227 + 2 * 0.316 + 2 * 0.0705 = 1, which keeps the picture as bright
// as it was. The offsets lie between texels, so that a linear filter takes in two texels with one
// read.
constexpr const char* SoftenedFunction = R"(
    vec4 Softened(vec2 direction) {
        vec2 step = direction * Intensity.x / PictureSize;
        return Texel(Uv) * 0.227 + (Texel(Uv + step * 1.385) + Texel(Uv - step * 1.385)) * 0.316 +
               (Texel(Uv + step * 3.231) + Texel(Uv - step * 3.231)) * 0.0705;
    }
)";

// GREY works on the finished result, which is why it fits any shader. Alpha is left alone, and the
// brightness of a multiplied colour is itself multiplied, so the rule for colours still holds. As
// the shape of a mask, a pixel that is less than half opaque is discarded and changes no buffer at
// all.
constexpr const char* FragmentEnd = R"(
    void main() {
        Result = Paint();
        #ifdef GREY
        Result.rgb = vec3(Brightness(Result));
        #endif
        #ifdef MASK_SHAPE
        if (Result.a < 0.5) discard;
        #endif
    }
)";

// A linked program with the places of its uniforms, so that Use needn't ask GL for them by name at
// every draw.
struct Compiled {
    GlDevice::Program Program;
    // Stays -1 when the shader doesn't read Time, because GL drops uniforms that have no effect.
    // LookOf tells moving shaders from still ones by this.
    GLint Time = -1;
    struct Value {
        std::string Name;
        // Is -1 when this pass or these keywords don't use the value, such as Way in a Transition
        // without a keyword. GL ignores a write to -1, so Use needn't check.
        GLint Location;
        Vec4 Default;
    };
    std::vector<Value> Values;
    // The texture at index i belongs to unit i + 1; Compile and Use both count on that.
    std::vector<std::string> Textures;
};

// Made at the first call and never destroyed, so none of its destructors run when the process
// ends. References to entries stay valid while the map grows, which Find and Use need because they
// return them.
std::unordered_map<uint64_t, Compiled>& Programs() {
    static auto& programs = *new std::unordered_map<uint64_t, Compiled>;
    return programs;
}

// Takes in only what changes the source. Values and textures are left out, since Use sets them for
// each draw: two materials that differ only there share one program.
uint64_t Hash(const Material& material, bool asMaskShape) {
    // The lowest bit is the mask flag and the pass lies above it, so pass 1 as a mask shape adds 3
    // and pass 1 without it adds 2.
    uint64_t hash = 1469598103934665603u + static_cast<uint64_t>(material.Pass * 2 + asMaskShape);
    const auto add = [&](std::string_view text) {
        for (char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 1099511628211u;
        // Ends each text with a number that no byte can have. Without it the texts "ab", "c" and
        // "a", "bc" would give the same hash.
        hash = (hash ^ 256) * 1099511628211u;
    };
    add(material.Shader);
    for (const auto& keyword : material.Keywords) add(keyword);
    return hash;
}

// A failure is only logged, and the part is returned all the same. As Find keeps the program in
// the map, the message comes once and not with every frame.
GLuint CompilePart(GLenum kind, const std::string& source, const std::string& name) {
    const GLuint part = glCreateShader(kind);
    const char* text = source.c_str();
    // GL copies the text, so the source may go after this call. Without lengths it reads up to the
    // terminating zero.
    glShaderSource(part, 1, &text, nullptr);
    glCompileShader(part);
    GLint isGood = 0;
    glGetShaderiv(part, GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char message[1024] = {};
        glGetShaderInfoLog(part, sizeof(message), nullptr, message);
        Log::Error("The shader " + name + " does not compile: " + message, "Graphics");
    }
    return part;
}

// Counted from the last compile: after one in frame 100, RestCompiler does its work from frame 120
// on. Each further compile starts the count again, so a run of new materials doesn't put the
// compiler to rest in between.
constexpr uint64_t FramesUntilRest = 20;
std::optional<uint64_t> g_lastCompiled;  // the frame, while the compiler is awake

// The order of the pieces matters: version, macros, common start, uniforms, the pass, then main.
// Each piece uses names that the ones before it declare. Afterwards the new program is the current
// one in GL, also when the call came through LookOf, which draws nothing.
Compiled Compile(const Shader& shader, const Material& material, bool asMaskShape) {
    g_lastCompiled = Frame::Number();
    std::string source = "#version 300 es\n";
    if (asMaskShape) source += "#define MASK_SHAPE\n";
    for (const std::string& keyword : material.Keywords) {
        // The keyword becomes a macro's name in the source, where a space or a line break would
        // change the lines that follow. One with other characters is left out without a message.
        // The check is also true for an empty text, hence the second condition below. The cast to
        // unsigned is needed because isalnum is undefined for negative values.
        const bool isName = std::all_of(keyword.begin(), keyword.end(), [](unsigned char c) {
            return std::isalnum(c) || c == '_';
        });
        if (isName && !keyword.empty()) source += "#define " + keyword + "\n";
    }
    source += FragmentStart;
    for (const auto& [name, value] : shader.Values) source += std::string("uniform vec4 ") + name + ";\n";
    for (const char* texture : shader.Textures) source += std::string("uniform sampler2D ") + texture + ";\n";
    if (std::string_view(shader.Name) == "Blur") source += SoftenedFunction;
    // A pass out of range takes the nearest one: Blur has three, so pass 7 paints like pass 2.
    // Hash uses the number as it was given, so the two still get a program each.
    const int pass = std::clamp(material.Pass, 0, static_cast<int>(shader.Passes.size()) - 1);
    source += shader.Passes[static_cast<size_t>(pass)];
    source += FragmentEnd;

    const GLuint vertex = CompilePart(GL_VERTEX_SHADER, VertexShader, shader.Name);
    const GLuint fragment = CompilePart(GL_FRAGMENT_SHADER, source, shader.Name);
    Compiled compiled;
    const GLuint program = compiled.Program.Name = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    // Only marks the parts for deletion; GL keeps them for as long as they are attached to the
    // program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);

    // glUniform1i writes to the program in use, so this has to come before the units are set
    // below.
    glUseProgram(program);
    compiled.Program.View = glGetUniformLocation(program, "View");
    compiled.Program.PictureSize = glGetUniformLocation(program, "PictureSize");
    compiled.Program.Multiplies = shader.Multiplies;
    compiled.Time = glGetUniformLocation(program, "Time");
    for (const auto& [name, value] : shader.Values)
        compiled.Values.push_back({name, glGetUniformLocation(program, name), value});
    // The unit of a sampler is kept in the program, so it is set once here and not again in Use.
    glUniform1i(glGetUniformLocation(program, "Picture"), 0);
    for (const char* texture : shader.Textures) {
        compiled.Textures.emplace_back(texture);
        // The name was added just before, so the size is already the unit: in Transition, Next
        // gets 1 and Noise gets 2.
        glUniform1i(glGetUniformLocation(program, texture), static_cast<GLint>(compiled.Textures.size()));
    }
    return compiled;
}

// Enters an empty entry first and fills it after compiling. An unknown shader is painted with
// Default but kept under the hash of its own name, so the warning comes once for each combination
// of name, keywords, pass and mask flag until DropPrograms.
Compiled& Find(const Material& material, bool asMaskShape) {
    auto [found, isNew] = Programs().try_emplace(Hash(material, asMaskShape));
    if (!isNew) return found->second;
    const Shader* shader = &Shaders().front();
    for (const Shader& each : Shaders()) {
        if (each.Name == material.Shader) shader = &each;
    }
    if (shader->Name != material.Shader)
        Log::Warn("There is no shader \"" + material.Shader + "\"; Default is used", "Graphics");
    return found->second = Compile(*shader, material, asMaskShape);
}

}  // namespace

// Gives the first mistake found, or an empty text when there is none. It only reads the table and
// the shader texts, so it works without a GL context. Where Find would replace an unknown shader
// by Default, this reports it.
std::string MistakeIn(const Material& material) {
    auto shader = std::ranges::find(Shaders(), material.Shader, &Shader::Name);
    if (shader == Shaders().end()) return "there is no shader " + material.Shader;
    for (const auto& [name, value] : material.Values)
        if (std::ranges::none_of(shader->Values, [&](const auto& known) { return known.first == name; }))
            return material.Shader + " knows no " + name;
    for (const std::string& keyword : material.Keywords) {
        // The line break at the end makes the whole keyword count: DIALOGUE_TRANSITION_SWIRL would
        // otherwise be found in DIALOGUE_TRANSITION_SWIRLGRID. It also means that a shader has to
        // ask with a plain #ifdef and nothing after the name, not even a space.
        auto asks = [&](const char* source) { return std::string_view(source).find("#ifdef " + keyword + "\n") != std::string_view::npos; };
        // All passes are searched, whichever one the material chooses, so a keyword counts as
        // known when just one of them asks for it. TRANSPARENT_OUTSIDE and GREY are found in the
        // common texts and are therefore good for every shader.
        if (!asks(FragmentStart) && !asks(FragmentEnd) && std::ranges::none_of(shader->Passes, asks))
            return material.Shader + " knows no keyword " + keyword;
    }
    return "";
}

// Leaves the program in use and returns it with the places of View and PictureSize, which are not
// set here. After a shader with textures of its own, the active unit is the last of them, such as
// unit 2 after Transition; whoever binds Picture next has to go back to unit 0. The reference
// holds until DropPrograms.
const GlDevice::Program& GlDevice::Use(const Material& material, bool asMaskShape) {
    Compiled& compiled = Find(material, asMaskShape);
    // Textures first: an upload uses the first unit.
    for (size_t i = 0; i < compiled.Textures.size(); ++i) {
        auto texture = material.Textures.find(compiled.Textures[i]);
        // A name that is present but has a null pointer counts as missing too, so the pointer is
        // never followed unchecked.
        const bool isThere = texture != material.Textures.end() && texture->second;
        const GLuint name = Upload(isThere ? *texture->second : *Texture::Solid());
        glActiveTexture(GL_TEXTURE1 + static_cast<GLenum>(i));
        glBindTexture(GL_TEXTURE_2D, name);
    }
    glUseProgram(compiled.Program.Name);
    // A float has too few digits for a long running time. Below 3600 its steps are at most about
    // 0.00025 seconds, so movements stay smooth; in return, Time jumps back to 0 once an hour.
    if (compiled.Time >= 0) glUniform1f(compiled.Time, static_cast<float>(std::fmod(Clock::Time(), 3600)));
    for (const Compiled::Value& value : compiled.Values) {
        // Every value is written each time, the defaults too. The program remembers its uniforms,
        // so a material that leaves one out would otherwise get what the last material with the
        // same program had set.
        auto own = material.Values.find(value.Name);
        const Vec4 content = own == material.Values.end() ? value.Default : own->second;
        glUniform4f(value.Location, content.X, content.Y, content.Z, content.W);
    }
    return compiled.Program;
}

// Two commands with the same inputs get the same number. A material seen for the first time is
// compiled here, because only the linked program tells whether it reads Time.
uint64_t GlDevice::LookOf(const DrawList::Command& command) {
    // The step takes the low eight bits and the depth lies above it: depth 2 with step 1 gives
    // 513. A step of 256 or more would run into the depth.
    uint64_t look = uint64_t{command.MaskDepth} << 8 | static_cast<uint64_t>(command.Step);
    const auto add = [&](uint64_t more) {
        // The factor is odd, so the multiplication maps no two numbers to the same one; the shift
        // then brings the high bits down to where the next factor can spread them again. The order
        // of the calls counts.
        look = (look ^ more) * 0x9e3779b97f4a7c15u;
        look ^= look >> 29;
    };
    const auto addTexture = [&](const Texture* texture) {
        // Uses the texture's number and not its address, which a later texture could get again. A
        // null pointer adds nothing.
        if (texture) add(uint64_t{texture->_number} << 32 | texture->_version);
    };
    addTexture(command.Picture);
    // Default is known by its pointer. Another material that also names the shader Default goes on
    // below and gets a different number, though it may look the same; that costs no more than
    // painting it again.
    if (!command.Paint || command.Paint == Material::Default().get()) return look;
    const Material& material = *command.Paint;
    add(Hash(material, false));
    // A shader that reads Time, such as Scroll or FlowLight, gets another number in each frame and
    // so never counts as unchanged. All others keep theirs for as long as their values and
    // textures stay the same.
    if (Find(material, false).Time >= 0) add(Frame::Number());
    for (const auto& [name, value] : material.Values) {
        add(std::hash<std::string>()(name));
        // Compares the bits and not the numbers, so 0.0 and -0.0 count as different. It compiles
        // only while a Vec2 is exactly as large as a uint64_t.
        add(std::bit_cast<uint64_t>(Vec2{value.X, value.Y}));
        add(std::bit_cast<uint64_t>(Vec2{value.Z, value.W}));
    }
    for (const auto& [name, texture] : material.Textures) addTexture(texture.get());
    return look;
}

#ifdef __GLIBC__
// Without a graphics card the renderer brings a compiler of 50 MB. The system reads it from the disk again when needed.
static int ForgetLargeProgram(dl_phdr_info* library, size_t, void*) {
    constexpr size_t Large = 16 << 20;
    const auto page = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
    for (const auto& part : std::span(library->dlpi_phdr, library->dlpi_phnum)) {
        // Writable parts must be left out: their pages can differ from the file, and what was
        // written there would be lost. Read-only ones are fetched from the file again at the next
        // access.
        if (part.p_type != PT_LOAD || part.p_flags & PF_W || part.p_memsz < Large) continue;
        // madvise accepts only the start of a page, so the address is rounded down: with pages of
        // 4096 bytes, 0x12345 becomes 0x12000.
        const uintptr_t start = (library->dlpi_addr + part.p_vaddr) / page * page;
        madvise(reinterpret_cast<void*>(start), part.p_memsz, MADV_DONTNEED);
    }
    // Zero lets dl_iterate_phdr go on to the next library; any other number would end the walk.
    return 0;
}
#endif

// Can be called in every frame. It does nothing without a device, when nothing was compiled since
// the last rest, or while the last compile is fewer than FramesUntilRest frames ago.
void GlDevice::RestCompiler() {
    if (!IsPresent() || !g_lastCompiled || *g_lastCompiled + FramesUntilRest > Frame::Number()) return;
    // Forgets the frame, so that the costly steps below run once and not in each frame from now
    // on. The next Compile sets it again.
    g_lastCompiled.reset();
    // Programs that are already linked go on working, and GL brings the compiler back by itself at
    // the next glCompileShader.
    glReleaseShaderCompiler();
#ifdef __GLIBC__
    // Has to follow the release, because it can only return memory to the system that has been
    // freed before.
    malloc_trim(0);
    dl_iterate_phdr(ForgetLargeProgram, nullptr);
#endif
}

// Ends every reference that Find and Use have returned. The next Use of a material compiles it
// anew, and messages about unknown shaders or failed compiles can then come again.
void GlDevice::DropPrograms() {
    Programs().clear();
}

}  // namespace Engine
