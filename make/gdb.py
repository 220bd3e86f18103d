# Has gdb show what the engine's types hold, and follow the game or a test into its process.
import gdb
import gdb.printing
from gdb.types import get_basic_type
from gdb.xmethod import SimpleXMethodMatcher, register_xmethod_matcher

printers = gdb.printing.RegexpCollectionPrettyPrinter("engine")


class Shown:
    def __init__(self, text, hint=None, children=None):
        self.to_string = lambda: text
        self.display_hint = lambda: hint
        if children:
            self.children = children


def string(value):
    body = value["mBody"]
    if not body:
        return Shown("none")
    text = body["text"].address.cast(gdb.lookup_type("char").pointer())
    return Shown(text.lazy_string("utf-8", int(body["length"])), "string")


def at(array, index):
    return array["mBody"]["data"].cast(get_basic_type(array.type).template_argument(0).pointer())[index]


def array(value):
    body = value["mBody"]
    if not body or not body["size"]:
        return Shown("empty" if body else "none")
    return Shown(None, "array", lambda: ((str(i), at(value, i)) for i in range(int(body["size"]))))


def map(value):
    object = value["mBody"]["mObject"]
    if not object:
        return Shown("none")
    body = object.cast(gdb.lookup_type(f"{get_basic_type(value.type)}::Body").pointer())
    slots = body["slots"]["mSlots"]["_M_impl"]["_M_start"]

    def entries():
        for i in range(int(body["entries"]["mBody"]["size"])):
            if slots[i]["used"]:
                entry = at(body["entries"], i)
                yield f"key {i}", entry["key"]
                yield f"value {i}", entry["value"]

    return Shown(None if body["slots"]["mCount"] else "empty", "map", entries)


def box(value):
    return Shown(["none", value["mWhole"], value["mReal"], value["mObject"]][int(value["mKind"])])


def add_pointer(types, object_of):
    def get(value):  # with the type that the object really has
        object = object_of(value)
        return object.cast(object.dynamic_type)

    def shown(value):
        pointer = get(value)
        return Shown(f"({pointer.type}) {int(pointer):#x}" if pointer else "none")

    printers.add_printer(types, types, shown)
    # Without these, gdb calls the program's own operators, and finds none where the compiler has left them out.
    for operator, function in ("->", get), (r"\*", lambda value: get(value).dereference()):
        matcher = SimpleXMethodMatcher(types + operator, types, f"^operator{operator}$", function)
        register_xmethod_matcher(None, matcher, replace=True)


printers.add_printer("String", "^String$", string)
printers.add_printer("Array", "^Array<.*>$", array)
printers.add_printer("Map", "^Map<.*>$", map)
printers.add_printer("Box", "^Box$", box)
add_pointer("^Ref<.*>$", lambda value: value["mObject"])
add_pointer(r"^(Handle|engine::Element)<[^[]*>$", lambda value: value["mLife"] and value["mLife"]["object"])
gdb.printing.register_pretty_printer(None, printers, replace=True)

gdb.execute("set follow-fork-mode child")
gdb.execute("handle SIGALRM SIGPROF nostop noprint nopass", to_string=True)  # or a test that stands at a breakpoint is ended
